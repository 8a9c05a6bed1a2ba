import type { OrderLine, OutsourcingOrder, OutsourcingTask } from '@/pages/vantrel/kzristo/records'
import type { ListAsked } from '@/pages/vantrel/kzristo/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { boms, statusNames, vendors } from './orders'
import { firstOrders, firstTasks } from './tasks'

const nameCode = ({ value, label }: { value: string; label: string }) => ({ value, label, labelJoin: `${value}-${label}` })

/** Steps of work that vantrel sends out, and the orders for them. */
export const outsourcedSteps: Trade = ({ links, newId, newNumber }) => {
  links.push({ module: 'sto', name: '委外加工', links: [['委外任务', 'work-procedure/task/index', 'vantrel']] })
  const tasks = firstTasks({ newId })
  const orders = firstOrders(tasks, { newId })
  const find = (id?: unknown) => orders.find(order => order.id === id)

  const isSent = ({ receiptStatus }: OutsourcingOrder) => receiptStatus !== '1'
  const sentOf = (taskId: unknown) =>
    orders
      .filter(isSent)
      .flatMap(({ productDetailList }) => productDetailList)
      .filter(({ workTaskId }) => workTaskId === taskId)
      .reduce((sum, { outsourceNum }) => sum + Number(outsourceNum), 0)
  const openOf = ({ id, canOutsourceNum }: OutsourcingTask) => Number(canOutsourceNum) - sentOf(id)
  const taskOf = ({ workTaskId }: OrderLine) => tasks.find(({ id }) => id === workTaskId)

  function keep(sent: OutsourcingOrder, receiptStatus: '1' | '3') {
    const known = find(sent.id)
    if (sent.id ? !known : orders.some(({ outsourceWorkNo }) => outsourceWorkNo === sent.outsourceWorkNo))
      return refuse(400, sent.id ? '加工单不存在' : '加工单号已存在')
    if (known && isSent(known)) return refuse(400, '已提交的加工单不能修改')
    const { outsourceWorkNo, outsourceSupplierNo, productDetailList: lines } = sent
    if (!outsourceWorkNo || !outsourceSupplierNo || !lines?.length || !lines.every(taskOf)) return refuse(400, '加工单不完整')
    const isTooMuch = (line: OrderLine) => Number(line.outsourceNum) > openOf(taskOf(line)!)
    if (receiptStatus === '3' && lines.some(isTooMuch)) return refuse(400, '任务的可委外数量不足')
    const kept = { ...sent, id: sent.id ?? newId('outsourceOrder'), receiptStatus, receiptStatusStr: statusNames[receiptStatus] }
    if (known) Object.assign(known, kept)
    else orders.unshift(kept)
  }

  const has = (texts: unknown[], keyword = '') => texts.some(text => String(text ?? '').includes(keyword))
  const isFrom = (code: unknown, supplierCode?: string) => !supplierCode || code === supplierCode

  return {
    'isto/web/workTask/getPageInfo': ({ keyword, supplierCode, ...page }: ListAsked) =>
      pageOf(
        tasks
          .map(task => ({ ...task, canOutsourceNum: openOf(task) }))
          .filter(
            ({ canOutsourceNum, operationNo, operationName, productCode, productName, outsourceSupplierCode }) =>
              canOutsourceNum > 0 &&
              has([operationNo, operationName, productCode, productName], keyword) &&
              isFrom(outsourceSupplierCode, supplierCode),
          ),
        page,
      ),

    'isto/web/outsourceWork/getPageInfo': ({ keyword, supplierCode, ...page }: ListAsked) =>
      pageOf(
        orders.filter(order => has([order.outsourceWorkNo], keyword) && isFrom(order.outsourceSupplierNo, supplierCode)),
        page,
      ),
    'isto/web/outsourceWork/queryInfo': ({ id }: { id: string }) => {
      const order = find(id)
      if (!order || isSent(order)) return order
      // Others may have sent out the same meanwhile.
      const lines = order.productDetailList.map(line => ({ ...line, canOutsourceNum: openOf(taskOf(line)!) }))
      return { ...order, productDetailList: lines }
    },
    'isto/web/outsourceWork/saveOrUpdate': (sent: OutsourcingOrder) => keep(sent, '1'),
    'isto/web/outsourceWork/submit': (sent: OutsourcingOrder) => keep(sent, '3'),

    'ipem/web/external/querySerialApi': ({ serialCode }: { serialCode: string }) =>
      serialCode === 'STOWNO' ? [newNumber('WJ')] : [],
    'ipem/web/external/getVendorSelect': () => vendors.map(nameCode),
    'ipem/web/external/getItemBomList': ({ itemCode }: { itemCode: string }) =>
      [itemCode, ...(boms[itemCode] ?? [])].map(code => nameCode({ value: code, label: materialOf(code)?.modelName ?? code })),
  }
}
