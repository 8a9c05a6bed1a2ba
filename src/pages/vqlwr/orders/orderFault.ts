import type { WorkOrder } from '../records'

const faults: Record<string, string> = {
  1: '此工单未发布',
  15: '此工单未发布',
  11: '此工单临时下线',
  3: '此工单已完工',
}

/** Why nobody can report on an order. */
export const orderFault = ({ status }: WorkOrder): string | undefined => faults[String(status)]
