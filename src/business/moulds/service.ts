import { endpoints, type ApiResponse } from '@/api/request'
import type { PageRequest } from '@/kit/pagedList'
import type {
  ArrivingMould,
  DictionaryEntry,
  FindingFile,
  Id,
  Mould,
  MouldFault,
  MouldPersonnel,
  MouldType,
  MouldUser,
  PlaceNode,
  Putaway,
  PutawayLine,
  RepairFile,
  RepairHandling,
  RepairOrder,
  RepairRequest,
  SpotCheck,
  SpotCheckHandling,
  SpotCheckItem,
  StockDocument,
  UpkeepOrder,
} from './records'

export interface RepairOrderQuery {
  keyword?: string
  repairStatus?: string
  moldTypeCode?: string
  faultId?: string
  emergencyLevel?: string
  applyRepairUser?: string
  queryStartDate?: string
  queryEndDate?: string
}
/** A period. It has both times or none. */
interface PeriodQuery {
  queryStartTime?: string
  queryEndTime?: string
}
export interface SpotCheckQuery extends PeriodQuery {
  id?: Id
  keyword?: string
  status?: string
  moldTypeCode?: string
  materialAttributes?: string
  executorUser?: string
}
export interface UpkeepQuery extends PeriodQuery {
  keyword?: string
  maintainStatus?: string
  moldTypeCode?: string
  materialAttributes?: string
  maintainUser?: string
  maintainResult?: string
}
export interface MouldQuery {
  /** Search text for moulds in the store (`outKeyword`), or for moulds outside that can be returned (`inKeyword`). */
  outKeyword?: string
  inKeyword?: string
  status?: string
  factoryCode?: string
  warehouseCode?: string
  warehouseArea?: string
  warehouseSpace?: string
  materialProperties?: string
  moldTypeCode?: string
}

export interface SpotCheckBody {
  id: Id
  routineCode?: string
  moldName?: string
  moldNo?: string
  moldCode?: string
  materialAttributes?: string
  moldTypeCode?: string
  routineCycle?: string
  routineItemList: SpotCheckItem[]
}
/** Handling of a fault that a spot check has found. */
export interface HandlingBody extends Pick<
  SpotCheckHandling,
  'id' | 'moldNo' | 'handleMethod' | 'faultType' | 'repairUser' | 'urgency' | 'faultDesc'
> {
  faultFileList?: FindingFile[]
}
export interface UpkeepBody {
  id: Id
  maintainResult?: string | null
  maintainRemark?: string | null
  maintainExecuteItemList: { id: Id; manHours: number }[]
}

// The pages have their own loading indicator.
const quiet = { options: { load: false } }

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
/** Answer of a list. Some services name its rows `records`. */
type ListAnswer<Row> = (Rows<Row> & { records?: Row[] | null }) | null

/** Calls that differ between the editions. */
export interface MouldLookups {
  /** Mould types, which some editions group by material. */
  getTypes(): Promise<MouldType[]>
  /** Moulds that can be added to a put-away. */
  getMouldsToPutAway(query: { keyword: string } & PageRequest): Promise<Rows<ArrivingMould>>
}

// unconfirmed: the field names of a mould in these calls. They may be those of the lines of a put-away.
interface MouldAnswer extends ArrivingMould {
  itemCode?: string
  itemName?: string
  itemTypeName?: string
  itemSpec?: string
}
const arrivingMould = (mould: MouldAnswer): ArrivingMould => ({
  id: mould.id,
  moldCode: mould.moldCode || mould.itemCode,
  mouldName: mould.mouldName || mould.itemName,
  mouldCategoryName: mould.mouldCategoryName || mould.itemTypeName,
  mouldSpec: mould.mouldSpec || mould.itemSpec,
})
type GetMoulds = (query: {
  keyword: string
  currentPage: number
  pageSize: number
}) => Promise<ApiResponse<MouldAnswer[] | ListAnswer<MouldAnswer>>>
const arrivingFrom =
  (ask: GetMoulds): MouldLookups['getMouldsToPutAway'] =>
  async ({ pageNo, ...query }) => {
    const { data } = await ask({ ...query, currentPage: pageNo })
    // Some services send all moulds at once, as a plain list.
    const answer = Array.isArray(data) ? { list: data, total: data.length } : data
    return { list: (answer?.list ?? []).map(arrivingMould), total: answer?.total }
  }

export function standardLookups(external: string): MouldLookups {
  const { get } = endpoints(external, 'gatewayApi')
  const ask = get<void, MouldType[] | null>('/getItemTypeInfoListByPLabel', quiet)
  return {
    getTypes: async () => (await ask()).data ?? [],
    getMouldsToPutAway: arrivingFrom(get('/getItemInfoListAndFac', quiet)),
  }
}

/** Lookups in vantrel and lumbrisk, which do not group mould types by material. */
export function newerLookups(base: string): MouldLookups {
  const { post } = endpoints(base, 'gatewayApi')
  const ask = post<
    { pageNo: 1; currentPage: 1; pageSize: 10000 },
    { list?: { categoryCode: string; categoryName: string }[] | null } | null
  >('/moldCategory/queryPage', quiet)
  return {
    async getTypes() {
      const { data } = await ask({ pageNo: 1, currentPage: 1, pageSize: 10000 })
      return (data?.list ?? []).map(({ categoryCode, categoryName }) => ({ code: categoryCode, value: categoryName }))
    },
    getMouldsToPutAway: arrivingFrom(post('/mouldInfo/queryPage', quiet)),
  }
}

/** The mould service of an edition. `external`: base path of the calls for users and storage places. */
export function createMouldService(base: string, external: string, lookups: MouldLookups) {
  const { get, post } = endpoints(base, 'gatewayApi')
  const shared = endpoints(external, 'gatewayApi')
  /** Returns a function that loads a page of a list. The service expects its number as `currentPage`. */
  const rowsOf = <Query extends object, Row>(path: string) => {
    const ask = get<object, ListAnswer<Row>>(path, quiet)
    return async ({ pageNo, ...query }: Query & PageRequest): Promise<Rows<Row>> => {
      const { data } = await ask({ ...query, currentPage: pageNo })
      return { list: data?.records ?? data?.list, total: data?.total }
    }
  }
  return {
    ...lookups,
    getDictionary: get<
      { dictCode: 'emergencyLevel' | 'repairStatus' | 'routineStatus' | 'maintainStatus' | 'moldInfoStatus' },
      DictionaryEntry[] | null
    >('/dict/listByHeadDictCode', quiet),
    getFaults: get<object, MouldFault[] | null>('/moldFault/queryList', quiet),
    getPersonnel: get<void, MouldPersonnel[] | null>('/moldPersonnel/queryList', quiet),
    getUsers: shared.get<void, MouldUser[] | null>('/getUsersInfoList', quiet),
    getFactories: shared.get<void, PlaceNode[] | null>('/getFacSgAll', quiet),
    getMoulds: rowsOf<MouldQuery, Mould>('/moldInfo/queryPageMo'),

    // Repairs: the calls of the requester, then those of the repairer.
    getRepairs: rowsOf<RepairOrderQuery, RepairOrder>('/moldRepair/queryPage'),
    getRepair: get<{ id: Id }, RepairOrder | null>('/moldRepair/queryInfo', quiet),
    saveRequest: post<RepairRequest & { faultFileList: RepairFile[]; id?: Id }>('/moldRepair/save'),
    submitRequest: post<RepairRequest & { faultFileList: RepairFile[]; id?: Id }>('/moldRepair/submit'),
    withdrawRequest: post<{ id: Id }>('/moldRepair/withdraw'),
    /** "6" accepts the repair, "3" returns it to be done again. */
    acceptRepair: post<{ id: Id; repairStatus: '3' | '6' }>('/moldRepair/check'),
    deleteRequests: post<{ ids: Id[] }>('/moldRepair/deleteBatch'),
    // unconfirmed: the request body
    claimRepairs: post<{ ids: Id[] }>('/moldRepair/getBatch'),
    /** Returns the repair, and changes its state: the repairer has opened it. */
    openRepair: get<{ id: Id }, RepairOrder | null>('/moldRepair/updateAndQueryInfo', quiet),
    saveRepair: post<RepairHandling & { repairFileList: RepairFile[]; id: Id }>('/moldRepair/saveRepair'),
    submitRepair: post<RepairHandling & { repairFileList: RepairFile[]; id: Id }>('/moldRepair/submitRepair'),

    // Spot checks, and the handling of the faults that they have found.
    getChecks: rowsOf<SpotCheckQuery, SpotCheck>('/routineImplementHead/queryPageIn'),
    getCheckItems: get<{ headId: Id }, SpotCheckItem[] | null>('/routineImplementItem/queryItemList', quiet),
    saveCheck: post<SpotCheckBody>('/routineImplementItem/saveItem'),
    submitCheck: post<SpotCheckBody>('/routineImplementItem/saveSubItem'),
    voidChecks: post<{ ids: Id[] }>('/routineImplementHead/toVoid'),
    getHandlings: rowsOf<{ id?: Id; keyword?: string }, SpotCheckHandling>('/routineHandleHead/queryPageIn'),
    saveHandling: post<HandlingBody>('/routineHandleHead/saveHead'),
    submitHandling: post<HandlingBody>('/routineHandleHead/saveSubHead'),

    // Upkeep.
    getUpkeeps: rowsOf<UpkeepQuery, UpkeepOrder>('/maintainExecuteHead/queryPage'),
    getUpkeep: get<{ id: Id }, UpkeepOrder | null>('/maintainExecuteHead/queryInfo', quiet),
    /** Returns the upkeep, and changes its state: the user has opened it. */
    openUpkeep: get<{ id: Id }, UpkeepOrder | null>('/maintainExecuteHead/updateAndQueryInfo', quiet),
    saveUpkeep: post<UpkeepBody>('/maintainExecuteHead/update'),
    submitUpkeep: post<UpkeepBody>('/maintainExecuteHead/submit'),
    // unconfirmed: the request body
    deleteUpkeeps: post<{ ids: Id[] }>('/maintainExecuteHead/deleteBatch'),

    // The mould store. unconfirmed: the request bodies, except for `createStockOut`.
    getPutaways: rowsOf<{ keyword?: string }, Putaway>('/moldPutaway/queryPage'),
    getPutaway: get<{ id: Id }, Putaway | null>('/moldPutaway/queryInfo', quiet),
    deletePutaways: post<{ ids: Id[] }>('/moldPutaway/deleteBatch'),
    savePutaway: post<{ id?: Id; detailList: PutawayLine[] }>('/moldPutawayDetail/save'),
    submitPutaway: post<{ id?: Id; detailList: PutawayLine[] }>('/moldPutawayDetail/submit'),
    getStockOuts: rowsOf<{ keyword?: string }, StockDocument>('/stockOutHead/queryPage'),
    getStockOut: get<{ id: Id }, StockDocument | null>('/stockOutHead/queryInfo', quiet),
    createStockOut: post<{ productionWorkNo: string; applyUser: Id }>('/stockOutHead/saveHeadData'),
    saveStockOut: post<{ id: Id; moldList: Mould[] }>('/stockOutHead/saveItemData'),
    submitStockOut: post<{ id: Id; moldList: Mould[] }>('/stockOutHead/submitItemData'),
    deleteStockOuts: post<{ ids: Id[] }>('/stockOutHead/deleteBatch'),
    getStockIns: rowsOf<{ keyword?: string }, StockDocument>('/stockInHead/queryPageIn'),
    getStockIn: get<{ id: Id }, StockDocument | null>('/stockInHead/queryItem', quiet),
    /** Creates a return, and answers with its id. */
    createStockIn: post<{ moldList: Mould[] }, { id: Id } | null>('/stockInHead/insertIn'),
    saveStockIn: post<{ id: Id; moldList: Mould[] }>('/stockInHead/saveItem'),
    submitStockIn: post<{ id: Id; moldList: Mould[] }>('/stockInHead/saveSubItem'),
    deleteStockIns: post<{ ids: Id[] }>('/stockInHead/deleteHeadMold'),
  }
}
export type MouldService = ReturnType<typeof createMouldService>
