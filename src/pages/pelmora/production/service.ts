import { endpoints } from '@/api/request'
import { trackCall } from '@/kit/notices/loading'
import type { FlowCard } from './flowCard'
import type { UnitWeight, WeighingReport } from './weighing'

/** A weight in kilograms, or a number of pieces in thousands. May be missing in answers. */
export type Quantity = number | string | null

/** A step of the work on a flow card. */
export interface Operation {
  orderCode: string
  opCode: string
  batchCode?: string
  /** The number of the flow card. */
  processCode?: string
}

/** Progress and product of an operation. */
export interface OperationBase {
  progressPercent?: Quantity
  operateNum?: Quantity
  operateWeight?: Quantity
  unoperatedNum?: Quantity
  unoperatedWeight?: Quantity
  orderCode?: string
  itemName?: string
  itemSpec?: string
  customerName?: string
  facDesc?: string
  workshopDesc?: string
  plDesc?: string
  /** Codes of the factory, the workshop and the machine. */
  workCenter?: string[] | null
  preOpDesc?: string
  opDesc?: string
  nextOpDesc?: string
}

/** Initial values of a new report. */
export interface ReportDefaults {
  plDesc?: string
  /** The weight of the empty barrel. */
  barrelType?: Quantity
  barrelTypeDesc?: string
  quality?: string | number | null
  /** Gross weight: the barrel with its content. */
  machineNo?: Quantity
  /** Net weight: the content of the barrel. */
  operateWeight?: Quantity
  /** Nominal weight of one piece. */
  unitWeight?: Quantity
  /** Measured weight of one piece. */
  standardPieceWeight?: Quantity
  operateNum?: Quantity
  opCode?: string
  routeCode?: string
  itemCode?: string
}

export interface OperationDetail {
  base?: OperationBase | null
  report?: ReportDefaults | null
}

export interface ReportRecord {
  id: string
  processCode?: string
  /** "1" good, "0" rejects. */
  quality?: string | number
  operateWeight?: Quantity
  operateNum?: Quantity
  plDesc?: string
  updatedByName?: string
  updateTime?: string
}

/** A type of barrel. `value`: its weight when empty, which several types may share. */
export interface Barrel {
  label: string
  value: string | number
}

/** A factory with its workshops, or a workshop with its machines. */
export interface WorkCenter {
  label: string
  value: string
  children?: WorkCenter[] | null
}

const { post, put, delete: remove } = endpoints('/me', 'gatewayApi')
// The pages show a loading state of their own.
const quiet = { options: { load: false } }

const findOperations = post<FlowCard & { terminal: 2 }, (Operation & { opDesc?: string })[] | null>(
  '/productionOrderDetail/queryOpByProcessCode',
  { ...quiet, specialRes: true, specialResCode: 400 },
)
const insert = post<WeighingReport & { terminal: 2 }>('/productionReportRecord/insert', quiet)
/** Counts a call as open until it is answered, so that the user cannot leave the page before. */
const holdPage =
  <Args extends unknown[], Answer>(send: (...args: Args) => Promise<Answer>) =>
  (...args: Args) =>
    trackCall(send(...args), true)

/** Reports by weight. */
export const weighing = {
  /** Finds the operations of a flow card that can be reported now. Code 400: there are none, and the message says why. */
  findOperations: (card: FlowCard) => findOperations({ ...card, terminal: 2 }),
  getDetail: post<Operation, OperationDetail | null>('/productionReportRecord/queryDetail', quiet),
  report: holdPage((report: WeighingReport) => insert({ ...report, terminal: 2 })),
  getRecords: post<Pick<Operation, 'orderCode' | 'processCode' | 'opCode'>, ReportRecord[] | null>(
    '/productionReportRecord/queryList',
    quiet,
  ),
  changeRecord: holdPage(
    put<Pick<ReportRecord, 'id' | 'operateNum' | 'operateWeight'>>('/productionReportRecord/update/{id}', quiet),
  ),
  removeRecords: holdPage(remove<ReportRecord[]>('/productionReportRecord/deleteBatch', quiet)),
  calibrate: holdPage(post<UnitWeight>('/productionReportRecord/insertOpWeight', quiet)),
  getBarrels: post<object, Barrel[] | null>('/productionOrder/queryOpBarrelType', quiet),
  getWorkCenters: post<object, WorkCenter[] | null>('/common/getWorkCenter'),
}
