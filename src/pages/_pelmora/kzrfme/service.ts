import { endpoints } from '@/api/request'
import { duringLoading } from '@/kit/notices/loading'
import type { FlowCard } from './flowCard'
import type { UnitWeight, WeighingReport } from './weighing'

/** Weights are kilograms, and those of a piece too; quantities are thousands of pieces. Services may leave a figure out. */
export type Quantity = number | string | null

/** A step of the work on a flow card. */
export interface Operation {
  orderCode: string
  opCode: string
  batchCode?: string
  /** The number of the flow card. */
  processCode?: string
}

/** How far an operation is, and what it makes. */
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
  /** The codes of its factory, workshop and machine. */
  workCenter?: string[] | null
  preOpDesc?: string
  opDesc?: string
  nextOpDesc?: string
}

/** What a new report begins with. */
export interface ReportDefaults {
  plDesc?: string
  /** The weight of the empty barrel. */
  barrelType?: Quantity
  barrelTypeDesc?: string
  quality?: string | number | null
  /** The barrel as it stands on the scales. */
  machineNo?: Quantity
  /** What is in it. */
  operateWeight?: Quantity
  /** What a piece weighs by the book, and what it really does. */
  unitWeight?: Quantity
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

/** `value`: what it weighs empty. Several may weigh the same. */
export interface Barrel {
  label: string
  value: string | number
}

/** A factory with its workshops, and these with their machines. */
export interface WorkCenter {
  label: string
  value: string
  children?: WorkCenter[] | null
}

const { post, put, delete: remove } = endpoints('/me', 'gatewayApi')
// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

const findOperations = post<FlowCard & { terminal: 2 }, (Operation & { opDesc?: string })[] | null>(
  '/productionOrderDetail/queryOpByProcessCode',
  { ...quiet, specialRes: true, specialResCode: 400 },
)
const insert = post<WeighingReport & { terminal: 2 }>('/productionReportRecord/insert', quiet)
/** What is sent so holds the page until it is known what came of it. */
const held =
  <Given extends unknown[], Answer>(send: (...given: Given) => Promise<Answer>) =>
  (...given: Given) =>
    duringLoading(send(...given), true)

/** Reports by weight. */
export const weighing = {
  /** Which operations of a flow card may be reported now. Code 400: none, and why. */
  findOperations: (card: FlowCard) => findOperations({ ...card, terminal: 2 }),
  getDetail: post<Operation, OperationDetail | null>('/productionReportRecord/queryDetail', quiet),
  report: held((report: WeighingReport) => insert({ ...report, terminal: 2 })),
  getRecords: post<Pick<Operation, 'orderCode' | 'processCode' | 'opCode'>, ReportRecord[] | null>(
    '/productionReportRecord/queryList',
    quiet,
  ),
  changeRecord: held(
    put<Pick<ReportRecord, 'id' | 'operateNum' | 'operateWeight'>>('/productionReportRecord/update/{id}', quiet),
  ),
  removeRecords: held(remove<ReportRecord[]>('/productionReportRecord/deleteBatch', quiet)),
  calibrate: held(post<UnitWeight>('/productionReportRecord/insertOpWeight', quiet)),
  getBarrels: post<object, Barrel[] | null>('/productionOrder/queryOpBarrelType', quiet),
  getWorkCenters: post<object, WorkCenter[] | null>('/common/getWorkCenter'),
}
