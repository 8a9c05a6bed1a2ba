import type { Edition } from '../../accounts'
import { done } from '../../answers'
import type { Trade } from '../../factory'
import { mouldView } from '../../moulds/fields'
import { isUsable } from '../../production/moulds'
import { pageOf } from '../../records'
import { feedingLines } from './reporting'
import { answersOfTask, taskView, type OfTask } from './tasks'

interface Dispatched extends OfTask {
  productionEquip?: string
  modeNo?: string
}
interface Page {
  pageNo: number
  pageSize: number
}

interface MouldsAsked extends Page {
  moldCode?: string
  moldNo?: string
  /** "1": those in store. */
  statusArr?: string
  itemCodeList?: string[]
}

/** Who works with the steps of the standard edition. */
const plain: Edition[] = ['standard', 'standard-c', 'standard-m', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n']

/** Who reports what he makes step by step. */
export const reportingEditions: Edition[] = [...plain, 'quondel', 'bremoth']

/** How labels and sheets are drawn. */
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

/** Who decides with which device and mould a task is done, and what he reads of it. */
export const dispatching: Trade = factory => {
  const { links } = factory
  const { tasks, machines, moulds } = factory.production
  links.push({
    module: 'me',
    name: '生产管理',
    links: [
      ['生产报工', 'productionReport/index', ...plain],
      ['生产任务', 'productionTask/index', ...reportingEditions],
    ],
  })

  return {
    // Editions name the number each in their own way.
    'me/kzrMeWorkOrderProduction/queryInfoByProCode': (
      asked: { productionOrderCode?: string; productionOrderCodeStr?: string },
      { user },
    ) => {
      const task = tasks.byCode(asked.productionOrderCode ?? asked.productionOrderCodeStr ?? '')
      if (!task) return null
      return { ...taskView(task), detailList: feedingLines(factory, task, 'processInputMaterial', user) }
    },
    'me/kzrMeWorkOrderProduction/queryEquipment': ({ itemCode = '', ...page }: Page & { itemCode?: string }) => {
      const found = machines.filter(({ deviceCode }) => deviceCode.includes(itemCode))
      const rows = found.map(({ deviceCode, deviceName }) => ({
        id: deviceCode,
        itemCode: deviceCode,
        itemName: deviceName,
        itemStatusName: '待机',
      }))
      return pageOf(rows, page)
    },
    // A list to choose from, or one that is to be mounted: it has to lie there, and to fit what is made.
    'me/kzrMeWorkOrderProduction/queryMould': ({ moldCode = '', moldNo = '', itemCodeList = [], ...asked }: MouldsAsked) => {
      const found = moulds.filter(
        mould =>
          mould.moldCode.includes(moldCode) &&
          mould.moldNo.includes(moldNo) &&
          (!itemCodeList.length || itemCodeList.includes(mould.materialNo)) &&
          (asked.statusArr !== '1' || (isUsable(mould) && !tasks.isMounted(mould))),
      )
      return pageOf(
        found.map(mould => ({
          ...mould,
          machine: undefined,
          statusStr: tasks.isMounted(mould) ? '使用中' : mouldView(mould).statusStr,
        })),
        asked,
      )
    },
    'me/kzrMeWorkOrderProduction/dispatch': answersOfTask(factory)((task, { productionEquip, modeNo }: Dispatched) => {
      task.machine = machines.find(({ deviceCode }) => deviceCode === productionEquip)
      task.mould = moulds.find(({ moldNo }) => moldNo === modeNo)
      return done('派工成功')
    }),
    'me/kzrMeWorkOrderProduction/queryPrintTemplate': ({ scenesMark }: { scenesMark: string }) =>
      (templates[scenesMark] ?? []).map(([templateCode, templateName]) => ({ templateCode, templateName })),
  }
}
