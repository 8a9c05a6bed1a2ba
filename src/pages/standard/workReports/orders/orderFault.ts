import type { WorkOrder } from '../records'

const faults: Record<string, string> = {
  1: '此工单未发布',
  15: '此工单未发布',
  11: '此工单临时下线',
  3: '此工单已完工',
}

/** Returns why work on an order cannot be reported. Undefined if it can. */
export const orderFault = ({ status }: WorkOrder): string | undefined => faults[String(status)]
