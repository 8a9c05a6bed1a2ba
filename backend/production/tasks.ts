import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Inspections } from '../quality'
import { timeText } from '../records'
import { lineFields, type Machine } from './machines'
import type { Mould } from './moulds'
import type { FedBatch } from './feeding'
import type { ProductionOrder } from './orders'
import { processes } from './processes'

/** One step of an order, as it is given to the people who do it. */
export interface ProductionTask {
  id: string
  /** Also what its label says: the order and the step, such as "SC2601#10". */
  code: string
  order: ProductionOrder
  process: (typeof processes)[number]
  /** As that of an order. */
  status: string
  /** Somebody has said that nothing more is made of it. */
  isFinished?: boolean
  /** How many are to be made, and how many were reported. */
  needed: number
  reported: number
  fed: FedBatch[]
  /** How much the warehouse has issued for it on request: of one material, or of all. */
  issued(materialNo?: string): number
  startTime: string
  endTime: string
  workshopCode: string
  /** With what it is done, once somebody has said so. */
  machine?: Machine
  mould?: Mould
  /** The mould that is on its machine. */
  mounted?: Mould
}

/** The work of the factory, and what can happen to it. */
export function createTasks(
  { newId }: Ids,
  orders: ProductionOrder[],
  inspections: Inspections,
  issuedFor: (taskCode: string, materialNo?: string) => number,
) {
  /** Orders that are under way, or done, have begun a day and a half ago. Each step takes six hours. */
  const beginOf = ({ status }: ProductionOrder, at: number) => timeText((status === '0' ? 0 : 36) - at * 6)
  const stepOf = (order: ProductionOrder, at: number): ProductionTask => ({
    id: newId('workOrderProduction'),
    code: `${order.orderCode}#${(at + 1) * 10}`,
    order,
    process: processes[at % processes.length],
    status: order.status,
    // Of a closed order all is made.
    needed: order.status === '3' ? 40 : 200 - at * 10,
    reported: order.status === '0' ? 0 : 40,
    fed: [],
    issued(materialNo) {
      return issuedFor(this.code, materialNo)
    },
    startTime: beginOf(order, at),
    endTime: beginOf(order, at + 1),
    workshopCode: 'C02',
  })
  const all = orders.flatMap(order => Array.from({ length: order.steps }, (_, at) => stepOf(order, at)))

  return {
    all,
    byCode: (code: string) => all.find(task => task.code === code),
    /** The work on something that nobody had planned, once it is done. */
    addDone(order: ProductionOrder, work: Pick<ProductionTask, 'process' | 'needed' | 'workshopCode'>[]) {
      orders.push(order)
      const steps = work.map((told, at) => ({ ...stepOf(order, at), ...told, reported: 0, isFinished: true }))
      all.push(...steps)
      return steps
    },
    isMounted: (mould: Mould) => !!mould.machine || all.some(({ mounted }) => mounted === mould),
    /** What was made waits for its inspection. `kind`: the scenario that the inspections know it by. */
    inspect: (user: Person, { code, order, needed, process, workshopCode }: ProductionTask, kind: number) =>
      inspections.order(user, kind, order.materialNo, {
        taskCode: code,
        productionWorkNo: order.orderCode,
        batchNum: needed,
        ...lineFields(workshopCode),
        processCode: process.processCode,
        processCodeStr: process.processName,
      }),
    /** The same for vantrel and lumbrisk: of its first piece ("PQC"), or of what was finished ("FQC"). */
    inspectNewer: (
      user: Person,
      { code, order, workshopCode }: ProductionTask,
      materialNo: string,
      made: { standardType: 'PQC' | 'FQC'; batchNum: number; productBatch?: string; settled?: (accepted: number) => void },
    ) =>
      inspections.orderNewer(user, materialNo, {
        checkPoint: made.standardType === 'PQC' ? 'FI' : '',
        productOrderNo: order.orderCode,
        productTaskNo: code,
        productBatch: `${order.orderCode}-B1`,
        workshopCode,
        ...made,
      }),
  }
}
