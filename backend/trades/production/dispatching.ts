/*
 * Assigns machines and moulds to production tasks and serves the searches and print templates used
 * around that. The replies work on the tasks, machines and moulds shared through
 * `factory.production`, so an assignment is visible wherever the same task is read. Searches
 * filter first, then shape the rows, and page last. The edition lists also decide who sees the
 * menu entries, here and for inspections.
 */
import type { Edition } from '../../accounts'
import { succeed } from '../../answers'
import type { Trade } from '../../factory'
import { mouldView } from '../../moulds/fields'
import { isUsable } from '../../production/moulds'
import { pageOf } from '../../records'
import { feedingLines } from './reporting'
import { taskHandler, taskView, type TaskReference } from './tasks'

/**
 * `TaskReference` identifies the task; the other two fields hold a machine code and a mould
 * number.
 */
interface DispatchBody extends TaskReference {
  productionEquip?: string
  modeNo?: string
}
interface Page {
  pageNo: number
  pageSize: number
}

interface MouldQuery extends Page {
  moldCode?: string
  moldNo?: string
  /** "1": only usable moulds that are not mounted. */
  statusArr?: string
  /**
   * Materials the mould must be made for. An empty or absent list sets no limit.
   */
  itemCodeList?: string[]
}

/** Editions that use the process steps of the standard edition. */
const stepEditions: Edition[] = ['standard', 'standard-c', 'standard-m', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n']

/** Editions in which production is reported for each process step. */
export const reportingEditions: Edition[] = [...stepEditions, 'quondel', 'bremoth']

/** Print templates, by scenario. */
const templates: Record<string, [templateCode: string, templateName: string][]> = {
  生产任务: [
    ['RW-A5', '生产任务单 A5'],
    ['RW-60', '任务标签 60×40'],
  ],
  '标识卡-APP': [
    ['BS-60', '标识卡 60×40'],
    ['BS-100', '标识卡 100×80'],
  ],
  全检任务: [['QJ-A5', '全检任务单 A5']],
  线边领料: [['LL-60', '领料标签 60×40']],
  退料: [['TL-60', '退料标签 60×40']],
}

/** Assigns a machine and a mould to a task, and looks up what its sheet shows. */
export const dispatching: Trade = factory => {
  // `factory` stays whole, because `feedingLines` and `taskHandler` take all of it.
  const { links } = factory
  const { tasks, machines, moulds } = factory.production
  links.push({
    module: 'me',
    name: '生产管理',
    links: [
      ['生产报工', 'productionReport/index', ...stepEditions],
      ['生产任务', 'productionTask/index', ...reportingEditions],
    ],
  })

  return {
    // Editions send the number of the task in different fields.
    'me/kzrMeWorkOrderProduction/queryInfoByProCode': (
      query: { productionOrderCode?: string; productionOrderCodeStr?: string },
      { user },
    ) => {
      // `??` moves on only from null or undefined, so an empty string in the first field is used
      // as it is.
      const task = tasks.byCode(query.productionOrderCode ?? query.productionOrderCodeStr ?? '')
      if (!task) return null
      // The material lines depend on the user as well as on the task, so they are added here and
      // not in `taskView`.
      return { ...taskView(task), detailList: feedingLines(factory, task, 'processInputMaterial', user) }
    },
    'me/kzrMeWorkOrderProduction/queryEquipment': ({ itemCode = '', ...page }: Page & { itemCode?: string }) => {
      // Matches part of a code, and without a code all machines remain.
      const matchingMachines = machines.filter(({ deviceCode }) => deviceCode.includes(itemCode))
      const rows = matchingMachines.map(({ deviceCode, deviceName }) => ({
        id: deviceCode,
        itemCode: deviceCode,
        itemName: deviceName,
        itemStatusName: '待机',
      }))
      return pageOf(rows, page)
    },
    // Moulds to choose from or, with `statusArr`, to mount.
    'me/kzrMeWorkOrderProduction/queryMould': ({ moldCode = '', moldNo = '', itemCodeList = [], ...query }: MouldQuery) => {
      // The conditions add up, and the empty defaults match everything. With `statusArr` '1', a
      // mould must be usable and not mounted; other values leave mounted moulds in, to be shown as
      // in use.
      const matchingMoulds = moulds.filter(
        mould =>
          mould.moldCode.includes(moldCode) &&
          mould.moldNo.includes(moldNo) &&
          (!itemCodeList.length || itemCodeList.includes(mould.materialNo)) &&
          (query.statusArr !== '1' || (isUsable(mould) && !tasks.isMounted(mould))),
      )
      // Setting `machine` to undefined after the spread keeps the mould's own machine out of the
      // row. Being mounted takes precedence over the status text from `mouldView`.
      return pageOf(
        matchingMoulds.map(mould => ({
          ...mould,
          machine: undefined,
          statusStr: tasks.isMounted(mould) ? '使用中' : mouldView(mould).statusStr,
        })),
        query,
      )
    },
    'me/kzrMeWorkOrderProduction/dispatch': taskHandler(factory)((task, { productionEquip, modeNo }: DispatchBody) => {
      // An unknown or absent code finds nothing and clears the machine. The same goes for the
      // mould below, so a request must name both to keep both.
      task.machine = machines.find(({ deviceCode }) => deviceCode === productionEquip)
      // Stores the shared mould object itself, not a copy.
      task.mould = moulds.find(({ moldNo }) => moldNo === modeNo)
      return succeed('派工成功')
    }),
    'me/kzrMeWorkOrderProduction/queryPrintTemplate': ({ scenesMark }: { scenesMark: string }) =>
      (templates[scenesMark] ?? []).map(([templateCode, templateName]) => ({ templateCode, templateName })),
  }
}
