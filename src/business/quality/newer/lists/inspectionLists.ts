import { readJson } from '@/api/request'
import { inspectionFolders, type InspectionFolder } from '../kinds'
import type { Inspection } from '../records'
import type { InspectionQuery, ScanQuery } from '../service'

export type InspectionFilter =
  'taskStatus' | 'warehouseCode' | 'supplierCode' | 'customerCode' | 'workshopCode' | 'plCode' | 'startTime'
export type Filters = Pick<InspectionQuery, InspectionFilter | 'endTime'>

/** Settings for the list of one kind of inspection. */
export interface InspectionList {
  /** Label for the number of the source document. */
  caption: string
  number: keyof Inspection & string
  filters: InspectionFilter[]
  /** Whether the name of the tab is also sent. */
  hasTabName: boolean
  /** Query for the inspection of a scanned label. Undefined if the label does not identify one. */
  readLabel: (text: string) => object | undefined
}

export const tabs = [
  { title: '全部待检', name: '', query: {} },
  { title: '我的待检', name: 'myTask', query: { mine: 'DJY' } },
] as const

/** Labels of deliveries hold a record as JSON. A record with nothing but its type does not identify an inspection. */
function fieldsOfLabel(text: string) {
  const fields = readJson<object>(text) ?? []
  return !Array.isArray(fields) && Object.keys(fields).some(name => name !== 'standardType') ? fields : undefined
}

const productionList: InspectionList = {
  caption: '生产工单号',
  number: 'productOrderNo',
  filters: ['taskStatus', 'workshopCode', 'plCode', 'startTime'],
  hasTabName: true,
  readLabel: productionOrderCode => ({ productionOrderCode }),
}

export const inspectionLists: Record<InspectionFolder, InspectionList> = {
  iqc: {
    caption: '到货单号',
    number: 'arrivalDocNo',
    filters: ['taskStatus', 'warehouseCode', 'supplierCode', 'startTime'],
    hasTabName: false,
    readLabel: fieldsOfLabel,
  },
  oqc: {
    ...productionList,
    caption: '发货单号',
    number: 'sendOutNo',
    filters: ['taskStatus', 'warehouseCode', 'customerCode', 'startTime'],
  },
  fqc: productionList,
  pqc: productionList,
  ipqc: { ...productionList, hasTabName: false },
}

function kindOf(folder: InspectionFolder) {
  const { standardType, checkPoint }: { standardType: string; checkPoint?: string } = inspectionFolders[folder]
  return { standardType, checkPoint }
}

/** Query of a list, without the page. */
export const inspectionQuery = (folder: InspectionFolder, tab: number, keyword: string, filters: Filters): InspectionQuery => ({
  ...kindOf(folder),
  ...(inspectionLists[folder].hasTabName && { headQuery: tabs[tab].name }),
  ...tabs[tab].query,
  keyword: keyword.trim(),
  ...filters,
})

export function scanQuery(folder: InspectionFolder, text: string): ScanQuery | undefined {
  const labelFields = inspectionLists[folder].readLabel(text)
  return labelFields && { ...labelFields, ...kindOf(folder) }
}
