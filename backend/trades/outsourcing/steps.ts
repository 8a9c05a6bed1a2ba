/*
 * Answers the calls for outsourcing work steps: listing tasks that still have quantity left, and
 * listing, opening, saving and submitting orders for them. Tasks keep their planned quantity
 * unchanged; what is open is worked out on demand by subtracting the lines of submitted orders. An
 * order with status '1' is a draft that reserves nothing and can be edited, and submitting it sets
 * '3', which makes it count and locks it. `saveOrder` does both, with the stock of open quantity
 * tested on submission only.
 */
import type { OrderLine, OutsourcingOrder, OutsourcingTask } from '@/pages/vantrel/outsourcing/records'
import type { ListQuery } from '@/pages/vantrel/outsourcing/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { boms, statusNames, vendors } from './orders'
import { firstOrders, firstTasks } from './tasks'

/**
 * Adds the joined text, for example `V-002-江南热处理厂`.
 */
const nameCode = ({ value, label }: { value: string; label: string }) => ({ value, label, labelJoin: `${value}-${label}` })

/** Work steps that vantrel outsources, and the orders for them. */
export const outsourcedSteps: Trade = ({ links, newId, newNumber }) => {
  links.push({ module: 'sto', name: '委外加工', links: [['委外任务', 'work-procedure/task/index', 'vantrel']] })
  // Tasks come first, because the starting orders copy ids and prices from them.
  const tasks = firstTasks({ newId })
  const orders = firstOrders(tasks, { newId })
  const findOrder = (id?: unknown) => orders.find(order => order.id === id)

  // Any status other than '1' counts, including those of the starting orders.
  const isSubmitted = ({ receiptStatus }: OutsourcingOrder) => receiptStatus !== '1'
  // Adds up the task's lines in all submitted orders. Quantities may be text, so each is converted
  // first; otherwise `+` would join strings. A task without such lines gives 0.
  const outsourcedQuantity = (taskId: unknown) =>
    orders
      .filter(isSubmitted)
      .flatMap(({ productDetailList }) => productDetailList)
      .filter(({ workTaskId }) => workTaskId === taskId)
      .reduce((sum, { outsourceNum }) => sum + Number(outsourceNum), 0)
  // Expects a stored task, whose `canOutsourceNum` is the planned quantity. The listed copies
  // already carry the open quantity, and passing one would subtract the orders twice. The fifth
  // task plans 5000 and its starting order takes 2000, so 3000 is open.
  const openOf = ({ id, canOutsourceNum }: OutsourcingTask) => Number(canOutsourceNum) - outsourcedQuantity(id)
  const taskOf = ({ workTaskId }: OrderLine) => tasks.find(({ id }) => id === workTaskId)

  function saveOrder(body: OutsourcingOrder, receiptStatus: '1' | '3') {
    const storedOrder = findOrder(body.id)
    // With an id the order must exist; without one it is new, and its number must not be taken.
    if (body.id ? !storedOrder : orders.some(({ outsourceWorkNo }) => outsourceWorkNo === body.outsourceWorkNo))
      return refuse(400, body.id ? '加工单不存在' : '加工单号已存在')
    // Submitted quantities already count against their tasks, so those orders stay as they are.
    if (storedOrder && isSubmitted(storedOrder)) return refuse(400, '已提交的加工单不能修改')
    const { outsourceWorkNo, outsourceSupplierNo, productDetailList: lines } = body
    // The length test is needed because `every` accepts an empty list. Having found a task for
    // each line, the code below can rely on `taskOf(line)!`.
    if (!outsourceWorkNo || !outsourceSupplierNo || !lines?.length || !lines.every(taskOf)) return refuse(400, '加工单不完整')
    // The order being saved is not submitted yet, so its own stored lines do not reduce the open
    // quantity. Taking exactly what is open is allowed: 3000 of 3000 passes, 3001 does not.
    const exceedsTask = (line: OrderLine) => Number(line.outsourceNum) > openOf(taskOf(line)!)
    // A draft may ask for too much, since it reserves nothing; the test comes when it is
    // submitted.
    if (receiptStatus === '3' && lines.some(exceedsTask)) return refuse(400, '任务的可委外数量不足')
    // The status fields follow `...body`, so the called address decides the status and not the
    // request.
    const savedFields = {
      ...body,
      id: body.id ?? newId('outsourceOrder'),
      receiptStatus,
      receiptStatusStr: statusNames[receiptStatus],
    }
    // Updates the stored object in place, so it keeps its position, and fields missing from the
    // request keep their old values. New orders go to the front of the list.
    if (storedOrder) Object.assign(storedOrder, savedFields)
    else orders.unshift(savedFields)
  }

  // Missing texts count as empty instead of matching as "undefined" or "null". Without a keyword
  // everything matches.
  const containsKeyword = (texts: unknown[], keyword = '') => texts.some(text => String(text ?? '').includes(keyword))
  const isFromSupplier = (code: unknown, supplierCode?: string) => !supplierCode || code === supplierCode

  // The task list works on copies holding the open quantity, so the plan stays intact, and fully
  // ordered tasks drop out. The material list puts the product itself before its parts: M-3001
  // gives M-3001, M-1001 and M-2004.
  return {
    'isto/web/workTask/getPageInfo': ({ keyword, supplierCode, ...page }: ListQuery) =>
      pageOf(
        tasks
          .map(task => ({ ...task, canOutsourceNum: openOf(task) }))
          .filter(
            ({ canOutsourceNum, operationNo, operationName, productCode, productName, outsourceSupplierCode }) =>
              canOutsourceNum > 0 &&
              containsKeyword([operationNo, operationName, productCode, productName], keyword) &&
              isFromSupplier(outsourceSupplierCode, supplierCode),
          ),
        page,
      ),

    'isto/web/outsourceWork/getPageInfo': ({ keyword, supplierCode, ...page }: ListQuery) =>
      pageOf(
        orders.filter(
          order => containsKeyword([order.outsourceWorkNo], keyword) && isFromSupplier(order.outsourceSupplierNo, supplierCode),
        ),
        page,
      ),
    'isto/web/outsourceWork/queryInfo': ({ id }: { id: string }) => {
      const order = findOrder(id)
      // Submitted orders are returned as stored, because `openOf` would already have subtracted
      // their own lines.
      if (!order || isSubmitted(order)) return order
      // Other orders may have reduced the open quantity in the meantime.
      const lines = order.productDetailList.map(line => ({ ...line, canOutsourceNum: openOf(taskOf(line)!) }))
      // The refreshed quantities go into a copy; the stored draft changes only when it is saved.
      return { ...order, productDetailList: lines }
    },
    'isto/web/outsourceWork/saveOrUpdate': (body: OutsourcingOrder) => saveOrder(body, '1'),
    'isto/web/outsourceWork/submit': (body: OutsourcingOrder) => saveOrder(body, '3'),

    'ipem/web/external/querySerialApi': ({ serialCode }: { serialCode: string }) =>
      serialCode === 'STOWNO' ? [newNumber('WJ')] : [],
    'ipem/web/external/getVendorSelect': () => vendors.map(nameCode),
    'ipem/web/external/getItemBomList': ({ itemCode }: { itemCode: string }) =>
      [itemCode, ...(boms[itemCode] ?? [])].map(code => nameCode({ value: code, label: materialOf(code)?.modelName ?? code })),
  }
}
