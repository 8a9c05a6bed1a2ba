import type { StoredFile } from '@/api/transfer'

/** The kinds of checks of the older inspections, by the word in addresses and records. `typeId`: what their orders are looked for by. */
export const checks = {
  productionCheck: { title: '生产检验', order: '生产工单', typeId: '1' },
  incomingCheck: { title: '到货检验', order: '到货订单', typeId: '2' },
  deliveryCheck: { title: '发货检验', order: '销售订单', typeId: undefined },
} as const
export type Check = keyof typeof checks

/** A file as a record holds it. `fileType`: its ending. */
export interface RecordFile extends StoredFile {
  /** Its name in the store. */
  fileUrl: string
  fileType: string
}

export interface CheckRecord {
  id: string
  performType?: string
  productionNo?: string
  checkType?: string
  checkTypeStr?: string
  inspectionNo?: string
  materialId?: string
  materialCode?: string
  materialName?: string
  materialSpec?: string
  supplierName?: string
  warehouseName?: string
  warehouse?: string
  workshopName?: string
  productionLineName?: string
  processName?: string
  salesOrder?: string
  productionOrder?: string
  /** Sent to be inspected. */
  checkNum?: number | string | null
  /** Inspected. */
  checkOutNum?: number | string | null
  qualifiedNum?: number | string | null
  unqualifiedNum?: number | string | null
  /** "qualified", "unqualified", or nothing yet. */
  checkResult?: string | null
  checkResultStr?: string | null
  checkDate?: string | null
  /** "stayout": nobody has it yet; "noStarted", "completed" and others. */
  taskStatus?: string
  taskStatusStr?: string
  /** "pending", "passed", "rejected", or nothing: it was never handed in. */
  auditStatus?: string | null
  /** Nothing can be done with it. */
  unOperate?: boolean | null
  /** "vqlQrSource": made by this service. */
  dataSource?: string
  dataSourceStr?: string
  creatortime?: string
  defectsIds?: string | null
  dealType?: string | null
  dealTypeStr?: string | null
  remark?: string | null
  files?: RecordFile[] | null
  executorUserId?: string | null
  executorUserName?: string | null
  /** What becomes of the bad ones: "new", "pending", "approve", "rejected" and others. */
  poorHandleStatus?: string
  poorHandleStatusStr?: string
  poorCreateTime?: string
}

/** What becomes of some of the bad products of a record. */
export interface HandledPart {
  id?: string
  dealType: string
  dealTypeStr: string
  mainDefectsId: string
  mainDefectsStr: string
  /** With commas between them. */
  secondaryDefectsIds: string
  secondaryDefectsStr: string
  poorHandleNum: number | string
  dealTypeShow?: boolean
}

export interface DefectNode {
  id: string
  name: string
  hasChildren?: boolean
  children?: DefectNode[] | null
}
