import type { StoredFile } from '@/api/transfer'

/**
 * Kinds of checks of the older inspections, by their name in addresses and records. `typeId`: type of the orders to search for.
 */
export const checks = {
  productionCheck: { title: '生产检验', order: '生产工单', typeId: '1' },
  incomingCheck: { title: '到货检验', order: '到货订单', typeId: '2' },
  deliveryCheck: { title: '发货检验', order: '销售订单', typeId: undefined },
} as const
export type Check = keyof typeof checks

/** File of a record. `fileType`: file extension. */
export interface RecordFile extends StoredFile {
  /** Name of the file in the file store. */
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
  /** Quantity sent to inspection. */
  checkNum?: number | string | null
  /** Inspected quantity. */
  checkOutNum?: number | string | null
  qualifiedNum?: number | string | null
  unqualifiedNum?: number | string | null
  /** "qualified" or "unqualified". Empty if there is no result yet. */
  checkResult?: string | null
  checkResultStr?: string | null
  checkDate?: string | null
  /** "stayout" if not assigned yet, "noStarted", "completed" and others. */
  taskStatus?: string
  taskStatusStr?: string
  /** "pending", "passed" or "rejected". Empty if never submitted. */
  auditStatus?: string | null
  /** Whether all actions are disabled. */
  unOperate?: boolean | null
  /** "vqlQrSource" if created by the quality service itself. */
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
  /** Status of the handling of bad products: "new", "pending", "approve", "rejected" and others. */
  poorHandleStatus?: string
  poorHandleStatusStr?: string
  poorCreateTime?: string
}

/** Handling of some of the bad products of a record. */
export interface HandledPart {
  id?: string
  dealType: string
  dealTypeStr: string
  mainDefectsId: string
  mainDefectsStr: string
  /** Comma-separated ids. */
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
