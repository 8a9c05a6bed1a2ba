/*
 * Keeps records of work reported by weight and number, and carries their good quantities over to
 * `reportedQuantity` of the task. The records and the measured piece weights live in the closure
 * of the trade, where all its routes share them. The list starts with one record for each task
 * that already has a reported quantity. A client finds the open steps by flow card, reads one in
 * detail and then inserts, updates or deletes records. These three changes must go through
 * `addToReported`, or records and task drift apart.
 */
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { prodLines, workshops } from '../../production/machines'
import { weighedMaterial, type ProductionOrder } from '../../production/orders'
import type { ProductionTask } from '../../production/tasks'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { factories } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'

/** A process step of an order, as it is named on the flow card. */
interface Operation {
  orderCode: string
  /**
   * Holds the number of the flow card, as `operationOf` fills it, and not the code of a process.
   */
  processCode: string
  batchCode?: string
  /**
   * Together with `orderCode` this identifies the task: "SC2601" and "20" lead to task
   * "SC2601#20".
   */
  opCode: string
}
interface ReportBody extends Operation {
  plCode?: string
  /** "1": good products, "0": rejects. */
  quality?: string
  /**
   * Can arrive as text from an input field. `amountOf` turns it into a number before anything is
   * calculated.
   */
  operateWeight?: number | string
  operateNum?: number | string
}
/** `operateWeight` in kilograms, `operateNum` in thousands of pieces. */
interface Amount {
  operateWeight: number
  operateNum: number
}
interface WeighedRecord extends Amount {
  id: string
  /**
   * A reference to the live task, which `addToReported` changes. `queryList` takes it out of its
   * answer.
   */
  task: ProductionTask
  quality: string
  plDesc: string
  updatedByName: string
  updateTime: string
}

const barrels = [
  { label: '大铁桶', value: '12.3' },
  { label: '小铁桶', value: '7.875' },
  { label: '周转箱', value: '7.875' },
]
/** Nominal weight of one piece, in kilograms. */
const standardWeight = 0.0262

/**
 * A tree of factory, workshops and lines, limited to the first factory. `workCenter` in
 * `queryDetail` is a path of codes through this tree, so both must keep the same levels.
 */
const workCenters = factories.slice(0, 1).map(({ code, name }) => ({
  label: name,
  value: code,
  children: workshops.map(({ workshopCode, workshopName }) => ({
    label: workshopName,
    value: workshopCode,
    children: prodLines
      .filter(line => line.workshopCode === workshopCode)
      .map(({ plCode, plDesc }) => ({ label: plDesc, value: plCode })),
  })),
}))
const lineOf = (code?: string) => prodLines.find(({ plCode }) => plCode === code)

/**
 * Order "SC2601" has flow card "LZK2601". The number is derived each time and stored nowhere.
 */
const flowCardOf = ({ orderCode }: ProductionOrder) => orderCode.replace('SC', 'LZK')
/**
 * The step number is the part of the task code after "#", so "SC2601#20" gives "20". `taskOf`
 * joins the two parts again.
 */
const operationOf = ({ code, order, process }: ProductionTask) => ({
  orderCode: order.orderCode,
  processCode: flowCardOf(order),
  batchCode: `${order.orderCode}-B1`,
  opCode: code.split('#')[1],
  opDesc: process.processName,
})
/**
 * A missing value becomes 0 and text that is no number becomes NaN. `isValidAmount` must therefore
 * run before the amount is used.
 */
const amountOf = ({ operateWeight, operateNum }: Partial<ReportBody>): Amount => ({
  operateWeight: Number(operateWeight ?? 0),
  operateNum: Number(operateNum ?? 0),
})
/**
 * The weight may be 0, but the number must be above 0. NaN fails both comparisons and is refused
 * as well.
 */
const isValidAmount = ({ operateWeight, operateNum }: Amount) => operateWeight >= 0 && operateNum > 0

const unknownOperation = refuse(400, '工序不存在')
const unknownRecord = refuse(400, '报工记录不存在')
const wrongAmount = refuse(400, '报工数量有误')

/** Reports of products that are weighed in barrels instead of counted. */
export const weighing: Trade = ({ links, newId, production: { orders, tasks } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['生产报工', 'reportSelect/index', 'pelmora']] })

  /** Weight of one piece as measured with samples, which can differ from the nominal weight. */
  const pieceWeights = new Map<ProductionTask, number>()
  const pieceWeightOf = (task: ProductionTask) => pieceWeights.get(task) ?? standardWeight
  // Takes thousands of pieces and gives kilograms: 3 thousand at 0.0262 weigh 3 * 1000 * 0.0262 =
  // 78.6.
  const weightOf = (task: ProductionTask, thousands: number) => round(thousands * 1000 * pieceWeightOf(task))

  const taskOf = ({ orderCode, opCode }: Operation) => tasks.byCode(`${orderCode}#${opCode}`)
  // Reassigned by `deleteBatch`, so routes have to read the variable anew and not hold on to the
  // array. The first records describe quantities that the tasks already contain, which is why they
  // are not added again.
  let records = tasks.all
    .filter(({ reportedQuantity }) => reportedQuantity)
    .map((task): WeighedRecord => {
      // No piece weight has been measured at this point, so the nominal weight applies.
      const amount = { operateNum: task.reportedQuantity, operateWeight: weightOf(task, task.reportedQuantity) }
      const details = { plDesc: prodLines[2].plDesc, updatedByName: '韩雪', updateTime: timeText(20) }
      return { id: newId('weighedRecord'), task, quality: '1', ...amount, ...details }
    })
  // Without a task no record matches, so `queryList` answers an unknown operation with an empty
  // list.
  const recordsOfTask = (task?: ProductionTask) => records.filter(record => record.task === task)
  /** Adds to the reported quantity of the task. Rejects do not count, since they have to be produced again. */
  function addToReported({ task, quality }: WeighedRecord, quantity: number) {
    // The quantity is signed: positive for a new record, negative for a deleted one, the
    // difference for an update. Rounding after each step keeps fractions of thousands from piling
    // up errors.
    if (quality === '1') task.reportedQuantity = round(task.reportedQuantity + quantity)
  }
  // Stops at 0 when more was reported than needed, which also removes the task from the open steps
  // of its flow card.
  const openQuantityOf = ({ neededQuantity, reportedQuantity }: ProductionTask) =>
    Math.max(0, round(neededQuantity - reportedQuantity))

  return {
    'me/productionOrderDetail/queryOpByProcessCode': ({ code }: { code: string }) => {
      // Accepts the number of the flow card as well as that of the order.
      const order = orders.find(candidate => [candidate.orderCode, flowCardOf(candidate)].includes(code))
      if (!order) return refuse(400, '流转卡不存在')
      if (order.status === '3') return refuse(400, '工单已关闭')
      return tasks.all.filter(task => task.order === order && openQuantityOf(task)).map(operationOf)
    },
    'me/productionReportRecord/queryDetail': (query: Operation) => {
      const task = taskOf(query)
      if (!task) return unknownOperation
      const { modelName, modelSpec } = materialOf(weighedMaterial)!
      // The steps keep their order from `tasks.all`. The previous and next step are neighbours in
      // it, and the first and last step lack one of them.
      const steps = tasks.all.filter(({ order }) => order === task.order)
      const at = steps.indexOf(task)
      const goodRecords = recordsOfTask(task).filter(({ quality }) => quality === '1')
      // Takes the first line of the workshop. Each workshop with tasks needs at least one line,
      // since its fields are read without a check.
      const [line] = prodLines.filter(({ workshopCode }) => workshopCode === task.workshopCode)
      return {
        base: {
          ...operationOf(task),
          progressPercent: round((task.reportedQuantity / task.neededQuantity) * 100),
          operateNum: task.reportedQuantity,
          operateWeight: sumOf(goodRecords, ({ operateWeight }) => operateWeight),
          unoperatedNum: openQuantityOf(task),
          unoperatedWeight: weightOf(task, openQuantityOf(task)),
          itemName: modelName,
          itemSpec: modelSpec,
          customerName: '江海重工',
          facDesc: factories[0].name,
          workshopDesc: workshops.find(({ workshopCode }) => workshopCode === task.workshopCode)!.workshopName,
          plDesc: line.plDesc,
          workCenter: [factories[0].code, task.workshopCode, line.plCode],
          preOpDesc: steps[at - 1]?.process.processName,
          nextOpDesc: steps[at + 1]?.process.processName,
        },
        report: {
          plDesc: line.plDesc,
          quality: '1',
          qualityDesc: '良品',
          unitWeight: standardWeight,
          standardPieceWeight: pieceWeightOf(task),
          opCode: query.opCode,
          routeCode: `GY-${weighedMaterial}`,
          itemCode: weighedMaterial,
        },
      }
    },
    'me/productionReportRecord/insert': ({ plCode, quality = '1', ...report }: ReportBody, { user }) => {
      const task = taskOf(report)
      if (!task) return unknownOperation
      const amount = amountOf(report)
      if (!isValidAmount(amount)) return wrongAmount
      // A missing or unknown line leaves its name empty and does not stop the report.
      const details = { plDesc: lineOf(plCode)?.plDesc ?? '', updatedByName: user.realName, updateTime: timeText() }
      const record = { id: newId('weighedRecord'), task, quality, ...amount, ...details }
      // Put in front so that lists show the newest record first.
      records.unshift(record)
      addToReported(record, record.operateNum)
      return succeed('报工成功')
    },
    'me/productionReportRecord/insertOpWeight': (sample: { itemCode: string; opCode: string; standardPieceWeight: number }) => {
      if (!(sample.standardPieceWeight > 0)) return refuse(400, '单重有误')
      // The weight holds for this step in all orders, not just one. Existing records keep the
      // weight they were stored with.
      for (const task of tasks.all)
        if (sample.itemCode === weighedMaterial && operationOf(task).opCode === sample.opCode)
          pieceWeights.set(task, sample.standardPieceWeight)
      return succeed('保存成功')
    },
    'me/productionReportRecord/queryList': (query: Operation) =>
      recordsOfTask(taskOf(query)).map(({ task, ...record }) => ({ ...record, processCode: flowCardOf(task.order) })),
    'me/productionReportRecord/update/{id}': ({ id, ...report }: ReportBody & { id: string }) => {
      const record = records.find(weighedRecord => weighedRecord.id === id)
      if (!record) return unknownRecord
      const amount = amountOf(report)
      if (!isValidAmount(amount)) return wrongAmount
      // The difference has to be taken before the new amount overwrites the old one. Going from 3
      // to 4 adds 1 to the task. The quality of the record stays as it was.
      addToReported(record, amount.operateNum - record.operateNum)
      Object.assign(record, amount)
      return succeed('修改成功')
    },
    'me/productionReportRecord/deleteBatch': (selectedRecords: { id: string }[]) => {
      const deletedRecords = records.filter(record => selectedRecords.some(({ id }) => id === record.id))
      // All or nothing: an unknown id, or one that is listed twice, makes the counts differ, and
      // no record is deleted.
      if (deletedRecords.length !== selectedRecords.length) return unknownRecord
      records = records.filter(record => !deletedRecords.includes(record))
      // Takes the quantities back from the tasks. Rejects were never added, and `addToReported`
      // passes over them here too.
      for (const record of deletedRecords) addToReported(record, -record.operateNum)
      return succeed('删除成功')
    },
    'me/productionOrder/queryOpBarrelType': () => barrels,
    'me/common/getWorkCenter': () => workCenters,
  }
}
