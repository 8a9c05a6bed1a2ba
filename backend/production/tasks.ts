import type { Ids } from '../ids'
import type { Person } from '../people'
import type { Inspections } from '../quality'
import { timeText } from '../records'
import { lineFields, type Machine } from './machines'
import type { Mould } from './moulds'
import type { FedBatch } from './feeding'
import type { ProductionOrder } from './orders'
import { processes } from './processes'

/** One process step of a production order. */
export interface ProductionTask {
  id: string
  /** Order number and step, such as "SC2601#10". It is also printed on the label of the task. */
  code: string
  order: ProductionOrder
  process: (typeof processes)[number]
  /** Same codes as the status of an order. */
  status: string
  /** The task was closed, whether or not all pieces are made. */
  isFinished?: boolean
  neededQuantity: number
  reportedQuantity: number
  fedBatches: FedBatch[]
  /** Quantity that the warehouse has issued for the requests of the task, of one material or of all. */
  issuedQuantity(materialNo?: string): number
  startTime: string
  endTime: string
  workshopCode: string
  /** Machine and mould that the task was assigned to. */
  machine?: Machine
  mould?: Mould
  /** Mould that is mounted for the task. */
  mountedMould?: Mould
}

/** Production tasks, and their inspections. */
export function createTasks(
  { newId }: Ids,
  orders: ProductionOrder[],
  inspections: Inspections,
  issuedFor: (taskCode: string, materialNo?: string) => number,
) {
  /** Running and closed orders started 36 hours ago. Each step takes six hours. */
  const startOf = ({ status }: ProductionOrder, at: number) => timeText((status === '0' ? 0 : 36) - at * 6)
  const taskOf = (order: ProductionOrder, at: number): ProductionTask => ({
    id: newId('workOrderProduction'),
    code: `${order.orderCode}#${(at + 1) * 10}`,
    order,
    process: processes[at % processes.length],
    status: order.status,
    // All pieces of a closed order are made.
    neededQuantity: order.status === '3' ? 40 : 200 - at * 10,
    reportedQuantity: order.status === '0' ? 0 : 40,
    fedBatches: [],
    issuedQuantity(materialNo) {
      return issuedFor(this.code, materialNo)
    },
    startTime: startOf(order, at),
    endTime: startOf(order, at + 1),
    workshopCode: 'C02',
  })
  const all = orders.flatMap(order => Array.from({ length: order.steps }, (_, at) => taskOf(order, at)))

  return {
    all,
    byCode: (code: string) => all.find(task => task.code === code),
    /** Adds a finished order that was never planned. */
    addFinished(order: ProductionOrder, work: Pick<ProductionTask, 'process' | 'neededQuantity' | 'workshopCode'>[]) {
      orders.push(order)
      const newTasks = work.map((step, at) => ({ ...taskOf(order, at), ...step, reportedQuantity: 0, isFinished: true }))
      all.push(...newTasks)
      return newTasks
    },
    isMounted: (mould: Mould) => !!mould.machine || all.some(({ mountedMould }) => mountedMould === mould),
    /** Requests an inspection of a task. `kind`: the scenario code of the inspection. */
    inspect: (user: Person, { code, order, neededQuantity, process, workshopCode }: ProductionTask, kind: number) =>
      inspections.order(user, kind, order.materialNo, {
        taskCode: code,
        productionWorkNo: order.orderCode,
        batchNum: neededQuantity,
        ...lineFields(workshopCode),
        processCode: process.processCode,
        processCodeStr: process.processName,
      }),
    /**
     * Requests an inspection in the newer quality service of vantrel and lumbrisk: of the first piece ("PQC") or of finished
     * products ("FQC").
     */
    inspectNewer: (
      user: Person,
      { code, order, workshopCode }: ProductionTask,
      materialNo: string,
      inspectionFields: {
        standardType: 'PQC' | 'FQC'
        batchNum: number
        productBatch?: string
        onSettled?: (accepted: number) => void
      },
    ) =>
      inspections.orderNewer(user, materialNo, {
        checkPoint: inspectionFields.standardType === 'PQC' ? 'FI' : '',
        productOrderNo: order.orderCode,
        productTaskNo: code,
        productBatch: `${order.orderCode}-B1`,
        workshopCode,
        ...inspectionFields,
      }),
  }
}
