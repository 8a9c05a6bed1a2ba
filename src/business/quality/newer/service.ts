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

export type ScanQuery = { standardType: string; checkPoint?: string; productionOrderCode?: string } & Record<string, unknown>

/** Person who can be assigned to an inspection. */
export interface Inspector {
  id?: string
  account: string
  realName?: string
}

type Id = { id: string }
/** `type`: "1" for the items, "2" for the samples. */
type Progress = Id & { type: '1' | '2' }
type Lists = { inspItems?: InspectedItem[] | null; inspSamples?: InspectedSample[] | null }
type Select = { label: string; value: string }[] | null

const quiet = { options: { load: false } }

/** Client of the newer inspections. The base path depends on the edition. */
export function createInspectionService(base: string) {
  const { get, post } = endpoints(base, 'gatewayApi')
  // unconfirmed: all paths, and the field names of the bodies that hold more than a record
  return {
    getInspections: post<
      InspectionQuery & { currentPage: number; pageSize: number },
      { list?: Inspection[] | null; total?: number } | null
    >('/inspTask/queryListPage', quiet),
    /** Returns the inspection of a scanned label. */
    scanCode: post<ScanQuery, Inspection | null>('/inspTask/scanCode'),

    /** Returns an inspection with its items or samples. The calls for a period of a patrol follow below. */
    getItems: get<Id, Inspection | null>('/inspTask/getDetailInfo', quiet),
    getSamples: get<Id, Inspection | null>('/inspTask/getSampleDetailInfo', quiet),
    getPeriodItems: get<Id, Inspection | null>('/inspPeriod/getDetailInfo', quiet),
    getPeriodSamples: get<Id, Inspection | null>('/inspPeriod/getSampleDetailInfo', quiet),
    /** Returns the progress: the same lists of items or samples, with their current status. */
    getProgress: get<Progress, Lists | null>('/inspTask/refreshStatus', quiet),
    getPeriodProgress: get<Id, Lists | null>('/inspPeriod/refreshStatus', quiet),
    hasItems: get<Id, boolean | null>('/inspTask/judgeInspectItem'),

    /** Saves the results of one item or of one sample. */
    saveResults: post<Id & { itemResults: ItemResult[] }>('/inspTask/updateQcResult'),
    savePeriodResults: post<Id & { itemResults: ItemResult[] }>('/inspPeriod/updateQcResult'),
    deleteItems: post<Id[]>('/inspTask/deleteBatch'),
    passItems: post<{ ids: string[] }>('/inspTask/qualifyBatch'),

    /** Whether the user has hidden the result form for today. */
    skipsResultForm: get<void, boolean | null>('/inspShown/query', quiet),
    skipResultForm: post('/inspShown/insert'),
    showResultForm: post('/inspShown/delete'),
    getResult: get<Id, InspectionResult | null>('/inspTask/getTaskInspDefectDetailInfo', quiet),
    /** Saves a result that is entered as totals. */
    saveTotals: post<InspectionResult>('/inspTask/sampleInsert'),
    submit: post<InspectionResult>('/inspTask/updateCommit'),
    submitPeriod: post<InspectionResult>('/inspPeriod/updateCommit'),

    getPeriods: post<Pick<Inspection, 'batchNum' | 'factoryCode' | 'inspDocNo' | 'plCode' | 'workshopCode'>, Period[] | null>(
      '/inspPeriod/queryPeriodList',
      quiet,
    ),
    /** Submits a whole patrol. */
    complete: post<Inspection>('/inspTask/updateComplete'),

    /** Returns the defects of a check type, or all defects. */
    getDefects: get<
      { inspType?: string },
      { label: string; value: string; extField?: { defectLevel?: string; defectLevelLabel?: string } | null }[] | null
    >('/qualityDefect/getSelectDefect', quiet),
    /** "handleResult": ways to handle a batch, such as rework. */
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
