import { computed, ref } from 'vue'
import { usePage } from '@/kit/pages/usePage'
import { renew, useReply } from '@/kit/reply'
import { readScan } from '@/utils/readScan'
import { workOrderDetail } from '../links'
import type { OrderInspection, ProcessReport, WorkOrder, WorkOrderProcess } from '../records'
import { workOrders } from '../service'
import { hasStatus, inProduction, looking, reporting, type Mode } from '../statuses'

const lookingParts = { order: '工单详情', steps: '工序进度', history: '报工履历' }
const workingParts = { order: '工单详情', steps: '工序进度' }
export type OrderPart = keyof typeof lookingParts

/** The label of an order holds a record, or nothing but its number. */
function orderCodeIn(label: unknown) {
  const scan = readScan(typeof label === 'string' ? label : JSON.stringify(label))
  return String((scan.kind === 'record' ? scan.record.orderCode : scan.text) ?? '').trim()
}

/** An order with its steps, and why it was opened. It comes anew each time the page shows. */
export function useOrderWork() {
  const { query, onShow, onPullDown } = usePage(workOrderDetail)
  const isScanned = !!query.scanData
  const orderCode = query.order ?? (isScanned ? orderCodeIn(query.scanData) : '')
  const mode = (query.show ? Number(query.show) : isScanned ? reporting : looking) as Mode

  const order = useReply<WorkOrder | null>(async () => (orderCode ? (await workOrders.getOrder(asked)).data : null), null)
  const asked = { orderCode }
  const steps = useReply<WorkOrderProcess[]>(async () => (await workOrders.getProcesses(asked)).data, [])
  const inspections = useReply<OrderInspection[]>(async () => (await workOrders.getInspections(asked)).data, [])
  const history = useReply<ProcessReport[]>(async () => (await workOrders.getRecordList(asked)).data?.list, [])
  const replies = [order, ...(orderCode ? [steps, inspections] : []), ...(orderCode && mode === looking ? [history] : [])]
  const renewAll = () => Promise.all(replies.map(renew))
  onShow(renewAll)
  onPullDown(renewAll)

  return {
    orderCode,
    mode,
    isScanned,
    /** At which station the user stands. */
    resCode: query.resCode,
    /** Whoever looks back at his own reports only looks. */
    mayAct: String(query.showFooterBtn) !== 'false',
    parts: (mode === looking ? lookingParts : workingParts) as Record<OrderPart, string>,
    part: ref<OrderPart>(mode === looking ? 'order' : 'steps'),
    order,
    steps,
    inspections,
    history,
    renewAll,
    isInProduction: computed(() => !!order.data && hasStatus(order.data, inProduction)),
  }
}
export type OrderWork = ReturnType<typeof useOrderWork>
