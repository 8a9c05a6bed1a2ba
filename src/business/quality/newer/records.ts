import type { SipFile } from '../records'

type Amount = number | string | null

/** One value or verdict: of a sample in an item, or of an item in a sample. */
export interface ItemResult {
  id?: string
  measuredValue?: Amount
  /** Nothing: not judged yet. */
  inspResult?: 'OK' | 'NG' | null
  defectName?: string | null
  defectCode?: string | null
}

/** What is checked, and how. */
export interface ItemStandard {
  itemName?: string
  itemCode?: string
  /** "MS": measured, "CT": judged by eye. */
  inspNature?: string
  /** What kind of thing is checked; each has defects of its own. */
  inspType?: string
  spcLsl?: Amount
  spcUsl?: Amount
  /** The value that is aimed at. */
  spcSl?: Amount
  unitName?: string | null
  /** Decimal places of its values. */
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
  /** Nothing: not done yet. */
  inspStatus?: string | null
  /** How many samples are bad. */
  nonConform?: Amount
}

/** A sample with one result for each item. */
export interface InspectedSample {
  id: string
  itemResults?: (ItemResult & ItemStandard)[] | null
  /** "已完成" */
  sampleStatus?: string | null
  nonSampleSize?: Amount
  nonConform?: Amount
}

/** A defect of the catalogue, and how often it was found. */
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
  /** Addresses with commas between them. */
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
  /** The inspector for whom it is meant. */
  defaultRealname?: string
  createTime?: string // unconfirmed
  factoryCode?: string
  plCode?: string
  workshopCode?: string
  inspItems?: InspectedItem[] | null
  inspSamples?: InspectedSample[] | null
  inspList?: SipFile[] | null
}

/** A part of the day in which a patrol is inspected. */
export interface Period extends Pick<Inspection, 'batchNum'> {
  id: string
  /** "08:00" */
  startTime?: string
  endTime?: string
  taskStatus?: string
  taskStatusDesc?: string
  inspResult?: string | null
  inspTime?: string | null
  inspRealname?: string | null
}

/** The result of an inspection or of a period: the stored record, and what the inspector says of the whole. */
export interface InspectionResult extends Inspection {
  inspResult?: string | null
  handleResult?: string | null
  handleResultDesc?: string | null
  /** Accepted. */
  peNum?: Amount
  /** Rejected. */
  reNum?: Amount
  /** Used up by the inspection. */
  sampleConsumptionNum?: Amount
  /** Bad samples. */
  nonConform?: Amount
  /** Defects by how bad they are. */
  sevNum?: Amount
  genNum?: Amount
  minNum?: Amount
  inspDefect?: FoundDefect[] | null
  isShown?: boolean
}
