/*
 * Serves the newer inspections: lists, details, entry of results, completion and the choices for
 * their forms. Inspections and the periods of a patrol share the handlers from `handlersFor`,
 * which differ only in how the record is found. Results are stored once, per item, and the view by
 * sample is computed from them, so both views show the same data. Finishing an inspection through
 * `updateCommit` or `sampleInsert` goes through `settle`, which reports the accepted quantity to
 * `onSettled`. The records of a user are changed in place.
 */
import { refuse } from '../../answers'
import type { Handler, LinkGroup, Trade } from '../../factory'
import type { Person } from '../../people'
import { prodLines, workshops } from '../../production/machines'
import { concession, handlings } from '../../quality'
import { checkTypes, createDefects, passAll, itemView, type Item } from '../../quality/items'
import { statusNames, type Inspection, type Period, type Totals } from '../../quality/newer'
import { pageOf, timeText } from '../../records'
import { materials } from '../../warehouse/materials'
import { factories } from '../../warehouse/places'
import { round } from '../../warehouse/quantities'
import { sipList } from '../files'

/**
 * Stored codes to the words sent to the client; `codes` below is the reverse. A code without an
 * entry, such as '0', counts as not inspected yet.
 */
const results: Record<string, string> = { 1: 'OK', 2: 'NG' }
const codes: Record<string, string> = { OK: '1', NG: '2' }
/**
 * Keyed by `defectLevel`. `getSelectDefect` destructures the entry directly, so each level that a
 * defect can have needs one here.
 */
const levels: Record<string, [code: string, label: string]> = {
  1: ['SEV', '严重(CR)'],
  2: ['GEN', '一般(MA)'],
  3: ['MIN', '轻微(MI)'],
}

/**
 * The code depends on the position in `handlings`: the first one gives CL1, the second CL2.
 * Reordering that list changes the codes that `settle` compares. An unknown handling gives CL0.
 */
const codeOf = (handling: string) => `CL${handlings.indexOf(handling) + 1}`

/**
 * Fields that describe the requirement, not the outcome. They are repeated in each row of the view
 * by sample, so that a row can be shown without its item.
 */
const standardOf = (item: Item) => ({
  itemName: item.checkDetail,
  itemCode: `JY-${item.id.slice(-4)}`,
  inspNature: item.checkNature === '1' ? 'CT' : 'MS',
  inspNatureLabel: item.checkNature === '1' ? '定性' : '定量',
  inspType: item.checkType,
  inspTypeLabel: checkTypes.find(({ dictCode }) => dictCode === item.checkType)?.dictName,
  spcLsl: item.standardValueStart,
  spcUsl: item.standardValueEnd,
  unitMeasure: item.unitMeasure,
  unitName: item.unitName,
  schemeName: '正常检验一次抽样',
  ruleName: 'Ac=0 Re=1',
  inspTool: item.checkNature === '1' ? '目视' : '数显卡尺',
})

/**
 * An uninspected sample gets `null` as its result. The checks for completeness below rely on that
 * being falsy.
 */
const resultsOf = (item: Item) =>
  item.taskItemResultList.map(sample => ({
    id: sample.id,
    measuredValue: sample.checkoutValue,
    inspResult: results[sample.checkoutResult] ?? null,
    defectCode: sample.qualityDefectId,
    defectName: sample.qualityDefectIdStr,
  }))

const itemWithResults = (item: Item) => {
  const { checkoutResult, sampleFailedNum } = itemView(item)
  // The status stays empty until each sample of the item has a result, even if one has already
  // failed. `openItemCount` counts exactly these empty statuses.
  const inspStatus = item.taskItemResultList.every(sample => results[sample.checkoutResult]) ? results[checkoutResult] : ''
  return { id: item.id, ...standardOf(item), itemResults: resultsOf(item), inspStatus, nonConform: sampleFailedNum }
}

/** Samples with the results of all items. The id of a sample is derived from that of its first result. */
function samplesWithResults(items: Item[]) {
  // The item with the most results sets the number of samples. The 0 covers an empty list, for
  // which `Math.max` would return -Infinity.
  const count = Math.max(0, ...items.map(item => item.taskItemResultList.length))
  return Array.from({ length: count }, (_, at) => {
    // Sample `at` collects the result at that position from each item. An item with fewer results
    // adds nothing: with 3 and 1 results there are three samples, and the last two contain only
    // the first item.
    const itemResults = items.flatMap(item =>
      resultsOf(item)
        .slice(at, at + 1)
        .map(result => ({ ...standardOf(item), ...result })),
    )
    const badCount = itemResults.filter(({ inspResult }) => inspResult === 'NG').length
    // A sample is done only when none of its results is `null`.
    const sampleStatus = itemResults.every(({ inspResult }) => inspResult) ? '已完成' : '待检'
    // `itemResults[0]` exists because `count` is the length of the longest list, so at least one
    // item has a result at this position. The prefix keeps the id of the sample distinct from that
    // of the result.
    return { id: `whole-${itemResults[0].id}`, itemResults, sampleStatus, nonSampleSize: badCount, nonConform: badCount }
  })
}

interface Query {
  standardType: string
  checkPoint?: string
  mine?: string
  keyword?: string
  taskStatus?: string
  workshopCode?: string
  plCode?: string
  warehouseCode?: string
  startTime?: string
  currentPage: number
  pageSize: number
}

/** The newer inspections of vantrel and lumbrisk, which the standard edition has too. */
export const newerQuality: Trade = ({ people, links, inspections, ...ids }) => {
  const names = { iqc: '来料检验', pqc: '过程检验', ipqc: '过程巡检', fqc: '完工检验', oqc: '出货检验' }
  // Builds one menu group from the same five labels. `iqc` becomes `iqc/index` without a prefix,
  // and the prefix is put before that for the standard edition.
  const group = (
    module: string,
    name: string,
    addressPrefix: string,
    ...editions: LinkGroup['links'][number][2][]
  ): LinkGroup => ({
    module,
    name,
    // The standard edition also has the older inspections, whose permission codes have no prefix.
    codePrefix: addressPrefix && 'qc_',
    links: Object.entries(names).map(([folder, label]) => [label, `${addressPrefix}${folder}/index`, ...editions]),
  })
  links.push(group('qc', '质量管理', '', 'vantrel', 'lumbrisk'), group('qc', '质量检验(新)', '/_base/orvq/kzrqc/', 'standard'))

  // Created once for the trade and shared by all users.
  const defects = createDefects(ids).of(1)
  const inspectionsOf = inspections.newerOf
  // Searches only the inspections of the given user, so the id of somebody else's inspection is
  // answered as not found.
  const findInspection = (user: Person, id: string) => inspectionsOf(user).find(task => task.id === id)
  // A flat list of inspections, each followed by its periods, for the batch operations, which get
  // ids without being told which record they belong to.
  const worksOf = (user: Person): Work[] => inspectionsOf(user).flatMap(task => [task, ...task.periods])
  /** Ids of the selected items or samples, and of all results of a selected sample. */
  function selectedIdsIn({ items }: Work, selectedIds: string[]) {
    // The id of a sample exists only in the computed view, so the samples are rebuilt here to find
    // the stored results behind it. Ids that belong to other records stay in the set and match
    // nothing in this one.
    const samples = samplesWithResults(items).filter(({ id }) => selectedIds.includes(id))
    return new Set([...selectedIds, ...samples.flatMap(({ itemResults }) => itemResults.map(({ id }) => id))])
  }
  const findPeriod = (user: Person, id: string) =>
    inspectionsOf(user)
      .flatMap(({ periods }) => periods)
      .find(period => period.id === id)

  // Blanks out the nested lists, which the detail handlers send in another form. The sample size
  // is the largest number of results of an item, or 0 without items.
  const view = (task: Inspection) => ({
    ...task,
    items: undefined,
    periods: undefined,
    taskStatusDesc: statusNames[task.taskStatus],
    sampleSize: Math.max(0, ...task.items.map(item => item.taskItemResultList.length)),
  })
  const periodView = (period: Period) => ({ ...period, items: undefined, taskStatusDesc: statusNames[period.taskStatus] })

  type Work = Inspection | Period
  /** Fields of an inspection or a period beside its items. A period comes without a quantity, which is that of its patrol. */
  const head = (work: Work) => ('standardType' in work ? view(work) : { ...periodView(work), batchNum: undefined })
  // Counts items, not samples: an item with several uninspected samples adds 1.
  const openItemCount = ({ items }: Work) => items.map(itemWithResults).filter(({ inspStatus }) => !inspStatus).length
  const isFinished = ({ taskStatus }: Work) => taskStatus === 'YWC'
  /** Reports the accepted quantity. Without quantities, the result applies to the whole batch. */
  function settle({ batchNum, onSettled }: Inspection, { inspResult, handleResult, ...quantities }: Totals) {
    // The default of `reNum` uses `peNum`, so their order matters. For a batch of 100 with result
    // NG and no quantities, `peNum` is 0 and `reNum` 100. With `peNum` 80, `reNum` is 20.
    const { peNum = inspResult === 'OK' ? batchNum : 0, reNum = batchNum - peNum } = quantities
    // Rejected pieces count as accepted if the handling is a concession: 80 and 20 then report
    // 100, otherwise 80. `Number` keeps quantities that arrive as text from being joined by the
    // plus sign.
    onSettled?.(round(Number(peNum) + (handleResult === codeOf(concession) ? Number(reNum) : 0)))
  }

  /** Handlers that inspections and periods of a patrol have in common. */
  const handlersFor = (findWork: (user: Person, id: string) => Work | undefined): Record<string, Handler> => {
    // Looks up the record before calling `act`, so the handlers below can rely on it being there.
    // Used directly by the handlers that only read, which therefore work for finished records too.
    const withWork =
      <Body>(act: (work: Work, body: Body, user: Person) => unknown): Handler =>
      (body: Body & { id: string }, { user }) => {
        const work = findWork(user, body.id)
        return work ? act(work, body, user) : refuse(400, '检验任务不存在')
      }
    // The variant for handlers that write: it also refuses finished records, whose outcome may
    // already have been reported.
    const change = <Body>(act: (work: Work, body: Body, user: Person) => unknown) =>
      withWork<Body>((work, body, user) => (isFinished(work) ? refuse(400, '检验任务已完成，不能修改') : act(work, body, user)))
    return {
      getDetailInfo: withWork(work => ({ ...head(work), inspItems: work.items.map(itemWithResults), inspList: sipList })),
      getSampleDetailInfo: withWork(work => ({ ...head(work), inspSamples: samplesWithResults(work.items) })),
      refreshStatus: withWork(work => ({
        inspItems: work.items.map(itemWithResults),
        inspSamples: samplesWithResults(work.items),
      })),
      updateQcResult: change((work, { itemResults }: { itemResults: ReturnType<typeof resultsOf> }, { id: updateUser }) => {
        // The map holds the stored objects themselves, so assigning to one updates the item it
        // belongs to.
        const samples = new Map(work.items.flatMap(item => item.taskItemResultList).map(sample => [sample.id, sample]))
        // All rows are checked before the first is written, so a request with a foreign sample
        // changes nothing.
        if (!itemResults.every(row => samples.has(row.id))) return refuse(400, '样本不属于此检验任务')
        // A row whose result is null or unknown is stored as '0', which makes the sample open
        // again.
        for (const { id, measuredValue, inspResult, defectCode, defectName } of itemResults)
          Object.assign(samples.get(id)!, {
            checkoutValue: measuredValue,
            checkoutResult: codes[inspResult ?? ''] ?? '0',
            qualityDefectId: defectCode,
            qualityDefectIdStr: defectName,
            updateUser,
          })
        work.taskStatus = 'JYZ'
      }),
      updateCommit: change((work, body: Totals & { inspItems?: object[]; inspSamples?: object[] }, user) => {
        // A simple result is sent without items, which may then be open.
        const openCount = (body.inspItems || body.inspSamples) && openItemCount(work)
        // `openCount` is falsy both when the request carried no items and when none is open.
        if (openCount) return refuse(400, `还有${openCount}项未检验`)
        // A submitted result takes precedence. Otherwise one failed item makes the whole record
        // NG, and a record without any is OK.
        const inspResult =
          body.inspResult || (work.items.map(itemWithResults).some(({ inspStatus }) => inspStatus === 'NG') ? 'NG' : 'OK')
        const { handleResult, remark } = body
        // The record is marked as finished before `settle` runs, so the callback already finds it
        // in its final state.
        Object.assign(work, {
          taskStatus: 'YWC',
          inspResult,
          handleResult,
          remark,
          inspTime: timeText(),
          inspRealname: user.realName,
        })
        // Only an inspection has `standardType`. A period has no batch of its own to report. The
        // computed result replaces the submitted one, which may be missing.
        if ('standardType' in work) settle(work, { ...body, inspResult })
      }),
    }
  }
  // Puts a folder before each handler name, so one set of handlers can be registered under several
  // paths.
  const withPrefix = (folder: string, handlers: Record<string, Handler>) =>
    Object.fromEntries(Object.entries(handlers).map(([name, handler]) => [`${folder}/${name}`, handler]))

  // An omitted filter lets every task pass. The keyword is searched in the JSON text of the whole
  // task, including its items and periods. With `mine`, only unfinished tasks assigned to the
  // user's name remain.
  const listOf = (query: Query, user: Person) =>
    inspectionsOf(user).filter(
      task =>
        task.standardType === query.standardType &&
        // The quantity is 0 if all reports about it were withdrawn.
        task.batchNum > 0 &&
        (!query.checkPoint || task.checkPoint === query.checkPoint) &&
        (!query.mine || (task.defaultRealname === user.realName && !isFinished(task))) &&
        (!query.keyword || JSON.stringify(task).includes(query.keyword)) &&
        (['taskStatus', 'workshopCode', 'plCode', 'warehouseCode'] as const).every(
          name => !query[name] || task[name] === query[name],
        ) &&
        (!query.startTime || task.createTime >= query.startTime),
    )

  // Kept in memory by user id. A second insert or a delete of an absent user has no effect.
  const usersSkippingForm = new Set<string>()
  const optionsHandler =
    (rows: [value: string, label: string][]): Handler =>
    () =>
      rows.map(([value, label]) => ({ value, label }))

  // The names here lack the common prefix, which is added to all of them at the end.
  const replies: Record<string, Handler> = {
    'inspTask/queryListPage': ({ currentPage, pageSize, ...query }: Query, { user }) => {
      // Tasks are converted after paging, so only those on the requested page are.
      const { list, total } = pageOf(listOf(query as Query, user), { pageNo: currentPage, pageSize })
      return { list: list.map(view), total }
    },
    'inspTask/scanCode': (body: Record<string, string>, { user }) => {
      const { standardType, checkPoint, ...numberFields } = body
      // Each field besides the two filters is treated as a possible document number. Empty ones
      // are dropped, because an undefined number would match any task that lacks one of its own
      // numbers.
      const numbers = Object.values(numberFields).filter(Boolean)
      // The page fields only satisfy the type `Query`; `listOf` doesn't read them. The first task
      // with a matching number is returned.
      const task = listOf({ standardType, checkPoint, currentPage: 1, pageSize: 1 }, user).find(
        ({ arrivalDocNo, sendOutNo, productOrderNo }) =>
          numbers.some(number => [arrivalDocNo, sendOutNo, productOrderNo].includes(number)),
      )
      return task ? view(task) : refuse(400, '未查询到检验任务')
    },
    ...withPrefix('inspTask', handlersFor(findInspection)),
    ...withPrefix('inspPeriod', handlersFor(findPeriod)),
    'inspTask/judgeInspectItem': ({ id }: { id: string }, { user }) => !!findInspection(user, id)?.items.length,
    'inspTask/deleteBatch': (rows: { id: string }[], { user }) => {
      const selectedIds = rows.map(({ id }) => id)
      for (const work of worksOf(user)) {
        // Resolved before anything is removed, because samples are derived from the positions of
        // the results and would change with each removal.
        const deletedIds = selectedIdsIn(work, selectedIds)
        work.items = work.items.filter(({ id }) => !deletedIds.has(id))
        // Covers ids of single results and the results of selected samples. Items that lose all
        // their results remain in the list.
        for (const item of work.items) item.taskItemResultList = item.taskItemResultList.filter(({ id }) => !deletedIds.has(id))
      }
    },
    'inspTask/qualifyBatch': ({ ids: selectedIds }: { ids: string[] }, { user }) => {
      for (const work of worksOf(user).filter(entry => !isFinished(entry))) {
        const passedIds = selectedIdsIn(work, selectedIds)
        // Selecting an item passes all its results, while selecting a sample passes only the
        // results at its position.
        const samplesOf = ({ id, taskItemResultList }: Item) =>
          taskItemResultList.filter(sample => passedIds.has(id) || passedIds.has(sample.id))
        const samples = work.items.flatMap(samplesOf)
        passAll(samples, user.id)
        // The loop visits all unfinished records of the user, so the status may change only where
        // something was selected.
        if (samples.length) work.taskStatus = 'JYZ'
      }
    },
    'inspTask/getTaskInspDefectDetailInfo': ({ id }: { id: string }, { user }) => {
      const task = findInspection(user, id)
      if (!task) return refuse(400, '检验任务不存在')
      // Takes the highest count of a single item instead of the sum, since one piece can fail
      // several items: 2 and 3 failures give 3.
      const nonConform = Math.max(0, ...task.items.map(item => itemWithResults(item).nonConform))
      const inspResult = nonConform ? 'NG' : 'OK'
      // A single failure proposes rejecting the whole batch: of 50 pieces, `peNum` is 0 and
      // `reNum` 50.
      const batchSplit = nonConform ? { peNum: 0, reNum: task.batchNum } : { peNum: task.batchNum, reNum: 0 }
      const defectFields = { nonConform, sampleConsumptionNum: 0, sevNum: 0, genNum: 0, minNum: 0, inspDefect: [], inspList: [] }
      return { ...view(task), inspResult, ...batchSplit, ...defectFields }
    },
    'inspTask/sampleInsert': ({ id, ...body }: Totals & { id: string }, { user }) => {
      const task = findInspection(user, id)
      // An unknown id gets the same answer as a finished inspection.
      if (!task || isFinished(task)) return refuse(400, '检验任务已完成，不能修改')
      const { inspResult, handleResult } = body
      Object.assign(task, { taskStatus: 'YWC', inspResult, handleResult })
      settle(task, body)
    },
    'inspPeriod/queryPeriodList': ({ inspDocNo }: { inspDocNo: string }, { user }) =>
      inspectionsOf(user)
        .find(task => task.inspDocNo === inspDocNo)
        ?.periods.map(periodView),
    'inspTask/updateComplete': ({ id }: { id: string }, { user }) => {
      const task = findInspection(user, id)
      if (!task || isFinished(task)) return refuse(400, '检验任务已完成，不能修改')
      // A patrol needs at least one finished period; the others may still be open.
      if (!task.periods.some(isFinished)) return refuse(400, '至少完成一个时间段检验项')
      task.taskStatus = 'YWC'
    },

    'inspShown/query': (_: object, { user }) => usersSkippingForm.has(user.id),
    'inspShown/insert': (_: object, { user }) => void usersSkippingForm.add(user.id),
    'inspShown/delete': (_: object, { user }) => void usersSkippingForm.delete(user.id),

    'qualityDefect/getSelectDefect': ({ inspType }: { inspType?: string }) =>
      defects
        .filter(({ checkoutType }) => !inspType || checkoutType === inspType)
        .map(({ defectName, defectCode, defectLevel }) => {
          const [code, defectLevelLabel] = levels[defectLevel]
          return { label: defectName, value: defectCode, extField: { defectLevel: code, defectLevelLabel } }
        }),
    'external/getDictListByTypeCode': () => handlings.map(fullName => ({ enCode: codeOf(fullName), fullName })),
    'external/getItemSelectPage': ({
      keyword = '',
      pageNo,
      pageSize,
    }: {
      keyword?: string
      pageNo: number
      pageSize: number
    }) => {
      // Reduced to the three searchable texts, so that the keyword can be tried on each value of a
      // row.
      const rows = materials.map(({ materialNo, modelName, modelSpec }) => ({
        itemName: modelName,
        itemCode: materialNo,
        itemSpec: modelSpec,
      }))
      return pageOf(
        rows.filter(row => Object.values(row).some(text => text.includes(keyword))),
        { pageNo, pageSize },
      )
    },
    'external/getUserListByTenant': () => people.map(({ id, account, realName }) => ({ id, account, realName })),
    'external/getTaskStatusSelect': optionsHandler(Object.entries(statusNames)),
    'external/getWarehouseSelect': optionsHandler(
      factories.flatMap(({ below: all }) => all.map(({ code, name }): [string, string] => [code, name])),
    ),
    'external/getVendorSelect': optionsHandler([
      ['S001', '昆山精密加工厂'],
      ['S002', '苏州恒达材料'],
    ]),
    'external/getCustomerSelect': optionsHandler([['C001', '上海华联机电']]),
    'external/getWorkshopSelect': optionsHandler(workshops.map(({ workshopCode, workshopName }) => [workshopCode, workshopName])),
    'external/getProductLineSelect': ({ workshopCode }: { workshopCode?: string }) =>
      prodLines
        .filter(line => !workshopCode || line.workshopCode === workshopCode)
        .map(({ plCode, plDesc }) => ({ value: plCode, label: plDesc })),
  }
  return withPrefix('iqc/web', replies)
}
