import type { Quantity } from '../../records'
import type { QualityClass } from '../../report/classes/service'

/** What a task makes, and how it is counted. */
export interface OutputMaterial {
  matCode: string
  matName?: string
  matSpec?: string
  mainUnitCode?: string
  mainUnitName?: string
  mainUnitMeasure?: Quantity
  /** The auxiliary unit, if it has one. */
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
  /** How many are still to be reported. */
  totalNum?: Quantity
  /** How many it always is, where the tenant works so. */
  repFixNum?: Quantity
}

/** A class of quality in which a product is reported. */
export interface OutputClass extends QualityClass {
  /** "0": it does not go into stock. */
  isStockIn?: string
}

export interface TaskOutput {
  processStockIn?: OutputMaterial[] | null
  /** Vantrel: who has reported the task before, as the text of a record with `reportUserCode` and `reportUserName`. */
  reportUserInfo?: { reportUserInfo?: string | null }[] | null
}

/** The device on which a task is done. */
export interface TaskDevice {
  productionEquip?: string
  productionEquipName?: string
  /** Of the mould on it. */
  modeCavity?: Quantity
  equipMode?: string
}

/** What a report has put into stock or sent to inspection. */
export interface SavedPart {
  id: string
  productCode?: string
  productName?: string
  /** Its class of quality. */
  typeName?: string
  mainCount?: Quantity
  secondCount?: Quantity
  palletsNum?: Quantity
  surplusPalletsNum?: Quantity
  modeNum?: Quantity
  stockInWarehouseName?: string
  remark?: string
}

/** A single one may stand alone. A service may also say only that all was saved. */
export type SavedReport = SavedPart[] | SavedPart | boolean | null

export const savedParts = (saved: SavedReport): SavedPart[] =>
  [saved].flat().filter(part => typeof part === 'object' && part !== null)
