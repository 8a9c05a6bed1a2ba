import { readJson } from '@/api/request'
import { inspectionFolders, type InspectionFolder } from '../kinds'
import type { Inspection } from '../records'
import type { InspectionQuery, Scanned } from '../service'

export type InspectionFilter =
  'taskStatus' | 'warehouseCode' | 'supplierCode' | 'customerCode' | 'workshopCode' | 'plCode' | 'startTime'
export type Filters = Pick<InspectionQuery, InspectionFilter | 'endTime'>

/** What the list of one kind has of its own. */
export interface InspectionList {
  /** The document from which an inspection comes. */
  caption: string
  number: keyof Inspection & string
  filters: InspectionFilter[]
  /** The service is told the tab also by its name. */
  namesTab: boolean
  /** What a label says of an inspection. Nothing: it says nothing. */
  readLabel: (text: string) => object | undefined
}

export const tabs = [
  { title: '全部待检', name: '', query: {} },
  { title: '我的待检', name: 'myTask', query: { mine: 'DJY' } },
] as const

/** The labels of deliveries hold a record. Its kind alone names no inspection. */
function fieldsOfLabel(text: string) {
  const fields = readJson<object>(text) ?? []
  return !Array.isArray(fields) && Object.keys(fields).some(name => name !== 'standardType') ? fields : undefined
}

const made: InspectionList = {
  caption: '生产工单号',
  number: 'productOrderNo',
  filters: ['taskStatus', 'workshopCode', 'plCode', 'startTime'],
  namesTab: true,
  readLabel: productionOrderCode => ({ productionOrderCode }),
}

export const inspectionLists: Record<InspectionFolder, InspectionList> = {
  iqc: {
    caption: '到货单号',
    number: 'arrivalDocNo',
    filters: ['taskStatus', 'warehouseCode', 'supplierCode', 'startTime'],
    namesTab: false,
    readLabel: fieldsOfLabel,
  },
  oqc: {
    ...made,
    caption: '发货单号',
    number: 'sendOutNo',
    filters: ['taskStatus', 'warehouseCode', 'customerCode', 'startTime'],
  },
  fqc: made,
  pqc: made,
  ipqc: { ...made, namesTab: false },
}

function kindOf(folder: InspectionFolder) {
  const { standardType, checkPoint }: { standardType: string; checkPoint?: string } = inspectionFolders[folder]
  return { standardType, checkPoint }
}

/** What a list asks for, but for the page. */
export const inspectionQuery = (folder: InspectionFolder, tab: number, keyword: string, filters: Filters): InspectionQuery => ({
  ...kindOf(folder),
  ...(inspectionLists[folder].namesTab && { headQuery: tabs[tab].name }),
  ...tabs[tab].query,
  keyword: keyword.trim(),
  ...filters,
})

export function scanQuery(folder: InspectionFolder, text: string): Scanned | undefined {
  const said = inspectionLists[folder].readLabel(text)
  return said && { ...said, ...kindOf(folder) }
}
