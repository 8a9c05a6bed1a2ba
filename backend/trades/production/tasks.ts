import { envelope, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'

interface Asked {
  pageNo: number
  pageSize: number
  productionOrderCode?: string
  orderCode?: string
  productionStatusList?: number[]
}

const statusNames: Record<string, string> = { 0: '未开始', 1: '生产中', 2: '已暂停', 3: '已完成' }

export function taskView(task: ProductionTask) {
  const { id, code, order, process, status, needed, reported, startTime, workshopCode, machine, mould } = task
  const { modelName, modelSpec } = materialOf(order.materialNo)!
  return {
    id,
    orderCode: order.orderCode,
    productionOrderCode: code,
    productionStatus: status,
    ...process,
    productCode: order.materialNo,
    productName: modelName,
    productSpec: modelSpec,
    needNumber: needed,
    recordNum: reported || null,
    planStartTime: startTime,
    workShopCode: workshopCode,
    orderStatusCn: statusNames[status],
    productContent: [order.materialNo, modelName, modelSpec].join('/'),
    productionNumber: needed,
    productionEquip: machine?.deviceCode,
    productionEquipName: machine?.deviceName,
    modeNo: mould?.moldNo,
    modeName: mould?.moldName,
  }
}

/** The tasks of production. */
export const productionTasks: Trade = ({ production: { orders, tasks } }) => ({
  'me/kzrMeWorkOrderProduction/queryByPage': ({ productionOrderCode = '', orderCode, productionStatusList, ...page }: Asked) => {
    const found = tasks.all.filter(
      ({ code, order, status }) =>
        code.includes(productionOrderCode) &&
        (!orderCode || order.orderCode === orderCode) &&
        (!productionStatusList || productionStatusList.includes(Number(status))),
    )
    return pageOf(found.map(taskView), page)
  },
  'me/kzrMeWorkOrderProduction/search': ({ code }: { code: string }) => {
    if (orders.some(({ orderCode }) => orderCode === code)) return { type: '3', orderCode: code }
    const found = tasks.byCode(code)
    return found ? { type: found.status === '0' ? '1' : '11', orderCode: found.order.orderCode } : { type: '' }
  },
  'me/kzrMeWorkOrderProduction/postQrProcessInspectSend': ({ id, sendType }: { id: string; sendType: string }, { user }) => {
    const found = tasks.all.find(task => task.id === id)
    if (!found) return refuse(400, '生产任务不存在')
    tasks.inspect(user, found, sendType === '0' ? 5 : 2)
    return envelope({ code: 200, msg: '送检成功', data: null })
  },
})
