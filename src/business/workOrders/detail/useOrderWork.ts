import { computed, ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { loadOrReload, useReply } from '@/kit/reply'
import { readScan } from '@/utils/readScan'
import { workOrderDetail } from '../links'
import type { OrderInspection, ProcessReport, WorkOrder, WorkOrderProcess } from '../records'
import { workOrders } from '../service'
import { hasStatus, inProduction, reporting, viewing, type Mode } from '../statuses'

const viewParts = { order: '工单详情', steps: '工序进度', history: '报工履历' }
const workParts = { order: '工单详情', steps: '工序进度' }
export type OrderPart = keyof typeof viewParts

/** Returns the order number of a scanned label, which contains a record or just the number. */
function orderCodeIn(label: unknown) {
  const scan = readScan(typeof label === 'string' ? label : JSON.stringify(label))
  return String((scan.kind === 'record' ? scan.record.orderCode : scan.text) ?? '').trim()
}

/** State of the page for an order: its mode, and the order with its steps, which are reloaded each time the page shows. */
export function useOrderWork() {
  const { query, onShow, onPullDown } = usePage(workOrderDetail)
  const isScanned = !!query.scanData
  const orderCode = query.order ?? (isScanned ? orderCodeIn(query.scanData) : '')
  const mode = (query.show ? Number(query.show) : isScanned ? reporting : viewing) as Mode

  const order = useReply<WorkOrder | null>(async () => (orderCode ? (await workOrders.getOrder(orderQuery)).data : null), null)
  const orderQuery = { orderCode }
  const steps = useReply<WorkOrderProcess[]>(async () => (await workOrders.getProcesses(orderQuery)).data, [])
  const inspections = useReply<OrderInspection[]>(async () => (await workOrders.getInspections(orderQuery)).data, [])
  const history = useReply<ProcessReport[]>(async () => (await workOrders.getRecordList(orderQuery)).data?.list, [])
  const replies = [order, ...(orderCode ? [steps, inspections] : []), ...(orderCode && mode === viewing ? [history] : [])]
  const renewAll = () => Promise.all(replies.map(loadOrReload))
  onShow(renewAll)
  onPullDown(renewAll)

  return {
    orderCode,
    mode,
    isScanned,
    /** Code of the station that the user has scanned. */
    resCode: query.resCode,
    /** False if the order was opened from the user's own reports, where it is read only. */
    canAct: String(query.showFooterBtn) !== 'false',
    parts: (mode === viewing ? viewParts : workParts) as Record<OrderPart, string>,
    part: ref<OrderPart>(mode === viewing ? 'order' : 'steps'),
    order,
    steps,
    inspections,
    history,
    renewAll,
    isInProduction: computed(() => !!order.data && hasStatus(order.data, inProduction)),
  }
}
export type OrderWork = ReturnType<typeof useOrderWork>
