import { endpoints } from '@/api/request'
import type { InspectedItem, InspectedSample, Inspection, InspectionResult, ItemResult, Period } from './records'

export interface InspectionQuery {
  standardType: string
  checkPoint?: string
  headQuery?: string
  mine?: 'DJY'
  keyword: string
  taskStatus: string | null
  warehouseCode?: string
  supplierCode?: string
  customerCode?: string
  workshopCode?: string
  plCode?: string
  startTime: string
  endTime: string
}

export type Scanned = { standardType: string; checkPoint?: string; productionOrderCode?: string } & Record<string, unknown>

/** Somebody who may be told to inspect. */
export interface Inspector {
  id?: string
  account: string
  realName?: string
}

type Id = { id: string }
/** "1": its items, "2": its samples. */
type Progress = Id & { type: '1' | '2' }
type Lists = { inspItems?: InspectedItem[] | null; inspSamples?: InspectedSample[] | null }
type Select = { label: string; value: string }[] | null

const quiet = { options: { load: false } }

/** The client of the newer inspections, which each edition has under a base path of its own. */
export function createInspectionService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')
  // unconfirmed: all paths, and the names in the bodies that hold more than a record
  return {
    getInspections: post<
      InspectionQuery & { currentPage: number; pageSize: number },
      { list?: Inspection[] | null; total?: number } | null
    >('/inspTask/queryListPage', quiet),
    /** The inspection of what a label names. */
    scanCode: post<Scanned, Inspection | null>('/inspTask/scanCode'),

    /** An inspection by its items, or by its samples; the same for a period of a patrol. */
    getItems: get<Id, Inspection | null>('/inspTask/getDetailInfo', quiet),
    getSamples: get<Id, Inspection | null>('/inspTask/getSampleDetailInfo', quiet),
    getPeriodItems: get<Id, Inspection | null>('/inspPeriod/getDetailInfo', quiet),
    getPeriodSamples: get<Id, Inspection | null>('/inspPeriod/getSampleDetailInfo', quiet),
    /** How far it is: the same lists, as they stand now. */
    getProgress: get<Progress, Lists | null>('/inspTask/refreshStatus', quiet),
    getPeriodProgress: get<Id, Lists | null>('/inspPeriod/refreshStatus', quiet),
    hasItems: get<Id, boolean | null>('/inspTask/judgeInspectItem'),

    /** The results of one item or of one sample. */
    saveResults: post<Id & { itemResults: ItemResult[] }>('/inspTask/updateQcResult'),
    savePeriodResults: post<Id & { itemResults: ItemResult[] }>('/inspPeriod/updateQcResult'),
    deleteItems: post<Id[]>('/inspTask/deleteBatch'),
    passItems: post<{ ids: string[] }>('/inspTask/qualifyBatch'),

    /** Whether the user has had enough of the result form for today. */
    skipsResultForm: get<void, boolean | null>('/inspShown/query', quiet),
    skipResultForm: post('/inspShown/insert'),
    showResultForm: post('/inspShown/delete'),
    getResult: get<Id, InspectionResult | null>('/inspTask/getTaskInspDefectDetailInfo', quiet),
    /** Keeps a result that is entered as totals. */
    saveTotals: post<InspectionResult>('/inspTask/sampleInsert'),
    submit: post<InspectionResult>('/inspTask/updateCommit'),
    submitPeriod: post<InspectionResult>('/inspPeriod/updateCommit'),

    getPeriods: post<Pick<Inspection, 'batchNum' | 'factoryCode' | 'inspDocNo' | 'plCode' | 'workshopCode'>, Period[] | null>(
      '/inspPeriod/queryPeriodList',
      quiet,
    ),
    /** Hands in a whole patrol. */
    complete: post<Inspection>('/inspTask/updateComplete'),

    /** Without a kind of check: all. */
    getDefects: get<
      { inspType?: string },
      { label: string; value: string; extField?: { defectLevel?: string; defectLevelLabel?: string } | null }[] | null
    >('/qualityDefect/getSelectDefect', quiet),
    /** "handleResult": what may become of a batch. */
    getDict: get<{ typeCode: 'handleResult' }, { enCode: string; fullName: string }[] | null>(
      '/external/getDictListByTypeCode',
      quiet,
    ),
    getMaterials: post<
      { pageNo: number; pageSize: number; keyword: string },
      { list?: { itemName?: string; itemCode?: string; itemSpec?: string }[] | null; total?: number } | null
    >('/external/getItemSelectPage', quiet),
    getUsers: post<object, Inspector[] | null>('/external/getUserListByTenant', quiet),

    getStatuses: get<void, Select>('/external/getTaskStatusSelect', quiet),
    getWarehouses: get<void, Select>('/external/getWarehouseSelect', quiet),
    getSuppliers: get<void, Select>('/external/getVendorSelect', quiet),
    getCustomers: get<void, Select>('/external/getCustomerSelect', quiet),
    getWorkshops: get<void, Select>('/external/getWorkshopSelect', quiet),
    getLines: get<{ workshopCode?: string }, Select>('/external/getProductLineSelect', quiet),
  }
}

export type InspectionService = ReturnType<typeof createInspectionService>
