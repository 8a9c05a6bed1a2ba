import { envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { taskView } from './tasks'

interface Dispatched {
  productionOrderCode: string
  productionEquip?: string
  modeNo?: string
}
interface Page {
  pageNo: number
  pageSize: number
}

/** Who decides with which device and mould a task is done, and what he reads of it. */
export const dispatching: Trade = ({ links, production: { tasks, machines, moulds } }) => {
  links.push({
    module: 'me',
    name: '生产管理',
    links: [['生产任务', 'productionTask/index', 'standard', 'arvelin', 'arvelin-b', 'quondel', 'bremoth']],
  })

  return {
    // Editions name the number each in their own way.
    'me/kzrMeWorkOrderProduction/queryInfoByProCode': (asked: {
      productionOrderCode?: string
      productionOrderCodeStr?: string
    }) => {
      const task = tasks.byCode(asked.productionOrderCode ?? asked.productionOrderCodeStr ?? '')
      if (!task) return null
      // What the step before has made goes into this one.
      const { materialNo, modelName } = materialOf(task.order.materialNo)!
      const fed = {
        productBatchNo: `${task.order.orderCode}-1`,
        sourceWarehouse: '线边仓',
        pickQuantity: 60,
        feedingQuantity: 40,
      }
      const line = { productCode: materialNo, productName: modelName, needQuantity: task.needed }
      const detailList = [{ ...line, feedingQuantity: task.reported, detailList: task.reported ? [fed] : [] }]
      return { ...taskView(task), detailList }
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
    'me/kzrMeWorkOrderProduction/queryMould': ({ moldCode = '', ...page }: Page & { moldCode?: string }) =>
      pageOf(
        moulds.filter(mould => mould.moldCode.includes(moldCode)).map(mould => ({ ...mould, statusStr: '在库' })),
        page,
      ),
    'me/kzrMeWorkOrderProduction/dispatch': ({ productionOrderCode, productionEquip, modeNo }: Dispatched) => {
      const task = tasks.byCode(productionOrderCode)
      if (!task) return refuse(400, '生产任务不存在')
      task.machine = machines.find(({ deviceCode }) => deviceCode === productionEquip)
      task.mould = moulds.find(({ moldNo }) => moldNo === modeNo)
      return envelope({ code: 200, msg: '派工成功', data: null })
    },
    'me/kzrMeWorkOrderProduction/queryPrintTemplate': () => [
      { templateCode: 'RW-A5', templateName: '生产任务单 A5' },
      { templateCode: 'RW-60', templateName: '任务标签 60×40' },
    ],
  }
}
