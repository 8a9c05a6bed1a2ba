import { endpoints, type ApiResponse } from '@/api/request'
import type { PageAsked } from '@/kit/pagedList'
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

export interface RepairsAsked {
  keyword?: string
  repairStatus?: string
  moldTypeCode?: string
  faultId?: string
  emergencyLevel?: string
  applyRepairUser?: string
  queryStartDate?: string
  queryEndDate?: string
}
/** Points in time, of both ends or of none. */
interface PeriodAsked {
  queryStartTime?: string
  queryEndTime?: string
}
export interface ChecksAsked extends PeriodAsked {
  id?: Id
  keyword?: string
  status?: string
  moldTypeCode?: string
  materialAttributes?: string
  executorUser?: string
}
export interface UpkeepsAsked extends PeriodAsked {
  keyword?: string
  maintainStatus?: string
  moldTypeCode?: string
  materialAttributes?: string
  maintainUser?: string
  maintainResult?: string
}
export interface MouldsAsked {
  /** What is typed is looked for among moulds in the store, or among those outside that can come back. */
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
/** What becomes of a mould in which a spot check has found something. */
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

// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

interface Rows<Row> {
  list?: Row[] | null
  total?: number
}
/** Some lists answer with `records`. */
type Answered<Row> = (Rows<Row> & { records?: Row[] | null }) | null

/** What the editions ask for in different ways. */
export interface MouldLookups {
  /** Types below their materials, or types alone. */
  getTypes(): Promise<MouldType[]>
  /** Moulds that can be put on a shelf. */
  getMouldsToPutAway(asked: { keyword: string } & PageAsked): Promise<Rows<ArrivingMould>>
}

// unconfirmed: what these calls say of a mould. Some may name it as the lines of a put-away do.
interface FoundMould extends ArrivingMould {
  itemCode?: string
  itemName?: string
  itemTypeName?: string
  itemSpec?: string
}
const arrivingMould = (found: FoundMould): ArrivingMould => ({
  id: found.id,
  moldCode: found.moldCode || found.itemCode,
  mouldName: found.mouldName || found.itemName,
  mouldCategoryName: found.mouldCategoryName || found.itemTypeName,
  mouldSpec: found.mouldSpec || found.itemSpec,
})
type MouldsFound = (asked: {
  keyword: string
  currentPage: number
  pageSize: number
}) => Promise<ApiResponse<FoundMould[] | Answered<FoundMould>>>
const arrivingFrom =
  (ask: MouldsFound): MouldLookups['getMouldsToPutAway'] =>
  async ({ pageNo, ...asked }) => {
    const { data } = await ask({ ...asked, currentPage: pageNo })
    // Some services send them all at once.
    const found = Array.isArray(data) ? { list: data, total: data.length } : data
    return { list: (found?.list ?? []).map(arrivingMould), total: found?.total }
  }

export function standardLookups(external: string): MouldLookups {
  const { get } = endpoints(external, 'gatewayApi')
  const ask = get<void, MouldType[] | null>('/getItemTypeInfoListByPLabel', quiet)
  return {
    getTypes: async () => (await ask()).data ?? [],
    getMouldsToPutAway: arrivingFrom(get('/getItemInfoListAndFac', quiet)),
  }
}

/** Vantrel and lumbrisk know no materials of moulds. */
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

/** The mould service of an edition. `external`: where it gives away people and places. */
export function createMouldService(base: string, external: string, lookups: MouldLookups) {
  const { get, post } = endpoints(base, 'gatewayApi')
  const shared = endpoints(external, 'gatewayApi')
  /** Lists are asked by `currentPage`. */
  const rowsOf = <Asked extends object, Row>(path: string) => {
    const ask = get<object, Answered<Row>>(path, quiet)
    return async ({ pageNo, ...asked }: Asked & PageAsked): Promise<Rows<Row>> => {
      const { data } = await ask({ ...asked, currentPage: pageNo })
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
    getMoulds: rowsOf<MouldsAsked, Mould>('/moldInfo/queryPageMo'),

    // Repairs: first what the requester does, then what the repairer does.
    getRepairs: rowsOf<RepairsAsked, RepairOrder>('/moldRepair/queryPage'),
    getRepair: get<{ id: Id }, RepairOrder | null>('/moldRepair/queryInfo', quiet),
    saveRequest: post<RepairRequest & { faultFileList: RepairFile[]; id?: Id }>('/moldRepair/save'),
    submitRequest: post<RepairRequest & { faultFileList: RepairFile[]; id?: Id }>('/moldRepair/submit'),
    withdrawRequest: post<{ id: Id }>('/moldRepair/withdraw'),
    /** "6" takes the repair, "3" has it done again. */
    acceptRepair: post<{ id: Id; repairStatus: '3' | '6' }>('/moldRepair/check'),
    deleteRequests: post<{ ids: Id[] }>('/moldRepair/deleteBatch'),
    // unconfirmed: what it takes
    claimRepairs: post<{ ids: Id[] }>('/moldRepair/getBatch'),
    /** Reads it for whoever repairs. */
    openRepair: get<{ id: Id }, RepairOrder | null>('/moldRepair/updateAndQueryInfo', quiet),
    saveRepair: post<RepairHandling & { repairFileList: RepairFile[]; id: Id }>('/moldRepair/saveRepair'),
    submitRepair: post<RepairHandling & { repairFileList: RepairFile[]; id: Id }>('/moldRepair/submitRepair'),

    // Spot checks, and what becomes of moulds in which one has found something.
    getChecks: rowsOf<ChecksAsked, SpotCheck>('/routineImplementHead/queryPageIn'),
    getCheckItems: get<{ headId: Id }, SpotCheckItem[] | null>('/routineImplementItem/queryItemList', quiet),
    saveCheck: post<SpotCheckBody>('/routineImplementItem/saveItem'),
    submitCheck: post<SpotCheckBody>('/routineImplementItem/saveSubItem'),
    voidChecks: post<{ ids: Id[] }>('/routineImplementHead/toVoid'),
    getHandlings: rowsOf<{ id?: Id; keyword?: string }, SpotCheckHandling>('/routineHandleHead/queryPageIn'),
    saveHandling: post<HandlingBody>('/routineHandleHead/saveHead'),
    submitHandling: post<HandlingBody>('/routineHandleHead/saveSubHead'),

    // Upkeep.
    getUpkeeps: rowsOf<UpkeepsAsked, UpkeepOrder>('/maintainExecuteHead/queryPage'),
    getUpkeep: get<{ id: Id }, UpkeepOrder | null>('/maintainExecuteHead/queryInfo', quiet),
    /** Reads it for whoever does it. */
    openUpkeep: get<{ id: Id }, UpkeepOrder | null>('/maintainExecuteHead/updateAndQueryInfo', quiet),
    saveUpkeep: post<UpkeepBody>('/maintainExecuteHead/update'),
    submitUpkeep: post<UpkeepBody>('/maintainExecuteHead/submit'),
    // unconfirmed: what it takes
    deleteUpkeeps: post<{ ids: Id[] }>('/maintainExecuteHead/deleteBatch'),

    // The store. What these calls take, but for the head of a stock-out, is unconfirmed.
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
    /** Begins a return, and answers with its id. */
    createStockIn: post<{ moldList: Mould[] }, { id: Id } | null>('/stockInHead/insertIn'),
    saveStockIn: post<{ id: Id; moldList: Mould[] }>('/stockInHead/saveItem'),
    submitStockIn: post<{ id: Id; moldList: Mould[] }>('/stockInHead/saveSubItem'),
    deleteStockIns: post<{ ids: Id[] }>('/stockInHead/deleteHeadMold'),
  }
}
export type MouldService = ReturnType<typeof createMouldService>
