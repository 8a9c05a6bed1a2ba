import type { SipFile } from '../records'

type Amount = number | string | null

/** One value or verdict: of a sample within an item, or of an item within a sample. */
export interface ItemResult {
  id?: string
  measuredValue?: Amount
  /** Empty if not judged yet. */
  inspResult?: 'OK' | 'NG' | null
  defectName?: string | null
  defectCode?: string | null
}

/** Inspection standard of an item. */
export interface ItemStandard {
  itemName?: string
  itemCode?: string
  /** "MS": measured, "CT": judged by eye. */
  inspNature?: string
  /** Check type. Each type has its own defects. */
  inspType?: string
  spcLsl?: Amount
  spcUsl?: Amount
  /** Target value. */
  spcSl?: Amount
  unitName?: string | null
  /** Decimal places of the measured values. */
  unitMeasure?: Amount
  inspTypeLabel?: string
  inspNatureLabel?: string
  schemeName?: string
  ruleName?: string
  techniqueRequired?: string
  inspTool?: string
}

/** An item with one result for each sample. */
export interface InspectedItem extends ItemStandard {
  id: string
  itemResults?: ItemResult[] | null
  /** Empty if not done yet. */
  inspStatus?: string | null
  /** Number of bad samples. */
  nonConform?: Amount
}

/** A sample with one result for each item. */
export interface InspectedSample {
  id: string
  itemResults?: (ItemResult & ItemStandard)[] | null
  /** "已完成" if done. */
  sampleStatus?: string | null
  nonSampleSize?: Amount
  nonConform?: Amount
}

/** Defect of the catalogue, with its quantity. */
export interface FoundDefect {
  defectName: string
  defectCode: string
  /** "SEV", "GEN", or anything else for a slight one. */
  defectLevel?: string
  defectLevelLabel?: string
  defectNum?: number | string
}

export interface Inspection {
  id: string
  /** "IQC", "OQC", "FQC" or "PQC". */
  standardType?: string
  /** Of a "PQC": "FI", or "PI" for one that is inspected in periods. */
  checkPoint?: string
  taskStatus?: string
  taskStatusDesc?: string
  /** Comma-separated addresses. */
  imgUrl?: string
  inspDocNo?: string
  arrivalDocNo?: string
  sendOutNo?: string
  productOrderNo?: string
  productTaskNo?: string
  productBatch?: string
  materName?: string
  materCode?: string
  materSpec?: string
  batchNum?: Amount
  sampleSize?: Amount
  supplierName?: string
  remark?: string
  /** Name of the assigned inspector. */
  defaultRealname?: string
  createTime?: string // unconfirmed: whether the service sends it
  factoryCode?: string
  plCode?: string
  workshopCode?: string
  inspItems?: InspectedItem[] | null
  inspSamples?: InspectedSample[] | null
  inspList?: SipFile[] | null
}

/** Time slot of a patrol. */
export interface Period extends Pick<Inspection, 'batchNum'> {
  id: string
  /** Such as "08:00". */
  startTime?: string
  endTime?: string
  taskStatus?: string
  taskStatusDesc?: string
  inspResult?: string | null
  inspTime?: string | null
  inspRealname?: string | null
}

/** Inspection or period with its overall result. */
export interface InspectionResult extends Inspection {
  inspResult?: string | null
  handleResult?: string | null
  handleResultDesc?: string | null
  /** Accepted quantity. */
  peNum?: Amount
  /** Rejected quantity. */
  reNum?: Amount
  /** Quantity consumed by the inspection. */
  sampleConsumptionNum?: Amount
  /** Number of bad samples. */
  nonConform?: Amount
  /** Numbers of severe, general and slight defects. */
  sevNum?: Amount
  genNum?: Amount
  minNum?: Amount
  inspDefect?: FoundDefect[] | null
  isShown?: boolean
}
