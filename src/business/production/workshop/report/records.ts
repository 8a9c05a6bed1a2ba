import type { Quantity } from '../../records'
import type { QualityClass } from '../../report/classes/service'

/** Product of a task, with its units. */
export interface OutputMaterial {
  matCode: string
  matName?: string
  matSpec?: string
  mainUnitCode?: string
  mainUnitName?: string
  mainUnitMeasure?: Quantity
  /** Auxiliary unit, if there is one. */
  unitCode?: string
  unitName?: string
  unitMeasure?: Quantity
  fixedUnit?: string
  coefficient?: Quantity
  unitUsage?: Quantity
  batchNo?: string
  batchType?: string
  palletsPerNum?: Quantity
  modeWeight?: Quantity
  /** Quantity still to be reported. */
  totalNum?: Quantity
  /** Fixed quantity of each report, if the tenant has one. */
  repFixNum?: Quantity
}

/** Quality class in which a product is reported. */
export interface OutputClass extends QualityClass {
  /** "0": these products do not go into stock. */
  isStockIn?: string
}

export interface TaskOutput {
  processStockIn?: OutputMaterial[] | null
  /** Only vantrel: the earlier reporters of the task, as JSON with `reportUserCode` and `reportUserName`. */
  reportUserInfo?: { reportUserInfo?: string | null }[] | null
}

/** Device of a task. */
export interface TaskDevice {
  productionEquip?: string
  productionEquipName?: string
  /** Pieces per shot of the mounted mould. */
  modeCavity?: Quantity
  equipMode?: string
}

/** Batch that a report has put into stock or sent to an inspection. */
export interface SavedPart {
  id: string
  productCode?: string
  productName?: string
  /** Quality class. */
  typeName?: string
  mainCount?: Quantity
  secondCount?: Quantity
  palletsNum?: Quantity
  surplusPalletsNum?: Quantity
  modeNum?: Quantity
  stockInWarehouseName?: string
  remark?: string
}

/** Answer to a report: its batches, a single batch, or only whether it was saved. */
export type SavedReport = SavedPart[] | SavedPart | boolean | null

export const savedParts = (saved: SavedReport): SavedPart[] =>
  [saved].flat().filter(part => typeof part === 'object' && part !== null)
