/*
 * Declares the calls for safety checks, their places and the lists to choose from, as typed
 * endpoints below one base path. The first type of a call is what is sent, the second the `data`
 * of its answer. A new check is sent with its first place inside it, as `NewCheckBody`; adding a
 * place to a check and updating one share `CheckBody`. `useNextPlace` asks `queryAddressDetail`
 * when there is a `recordId`, otherwise `queryAddressForNew`.
 */
import { endpoints } from '@/api/request'
import type { CheckBody, NewCheckBody } from './entry/placeCheck'
import type { CheckStatus, KnownProblem, Place, PlaceCheck, SafetyCheck, Worker } from './records'

/**
 * The list of safety checks wants `currentPage` as well as `pageNo`; the other paged calls do not.
 */
interface PageQuery {
  pageNo: number
  pageSize: number
}
/**
 * The answer and its `list` can each be null, so a caller has to allow for both before reading
 * rows.
 */
type Rows<Row> = { list?: Row[] | null; total?: number } | null
/** A place that was picked, or only its code where that was scanned. */
type PlaceQuestion = { recordId?: string; facCode?: string; addressId?: string; addressCode?: string }

/**
 * `delete` is a reserved word and cannot name a constant, hence `remove`.
 */
const { get, post, put, delete: remove } = endpoints('/yscm', 'gatewayApi')
/** What waits for it shows so. */
const quiet = { options: { load: false } }

/**
 * A name in braces in a path is also the name of a field in the question, such as `id` or
 * `typeCode`; rename both together.
 */
export const safety = {
  getRecordList: post<PageQuery & { currentPage: number }, Rows<SafetyCheck>>('/web/record/page', quiet),
  getRecordDetail: get<{ id: string }, (SafetyCheck & { details?: PlaceCheck[] | null }) | null>(
    '/web/record/detail/{id}',
    quiet,
  ),
  updateRecord: post<SafetyCheck>('/app/record/updateRecord'),
  updateStatus: put<{ id: string; status: CheckStatus }>('/web/record/updateStatus'), // unconfirmed: the body
  deleteRecord: remove<{ id: string }>('/web/record/deleteRecord/{id}'),

  addRecord: post<NewCheckBody, { id?: string } | null>('/app/record/addRecord'),
  addRecordProject: post<CheckBody>('/app/record/addRecordProject'),
  updateRecordAddress: put<CheckBody>('/app/record/updateRecordAddress'),
  deleteRecordAddress: remove<{ id: string }>('/web/record/deleteRecordAddress/{id}'),

  /** Whether places are picked, or scanned where they are. */
  currentConfig: get<void, { recordAddressType?: string } | null>('/web/systemConfig/currentConfig'),
  // unconfirmed: what the next four are asked, and the fields of a factory
  queryValidFactoryList: get<void, { facCode: string; facName?: string }[] | null>('/app/record/queryValidFactoryList'),
  getAddressList: get<void, Place[] | null>('/app/record/queryAddressList'),
  queryAddressDetail: post<PlaceQuestion, PlaceCheck | null>('/app/record/queryAddress'),
  queryAddressForNew: post<PlaceQuestion, PlaceCheck | null>('/app/record/queryAddressForNew'),

  queryAddressPage: post<PageQuery & { keyword: string }, Rows<Place>>('/web/address/page', quiet),
  queryProblemMeasurePage: post<PageQuery & { problemDesc: string; status: 'Y' }, Rows<KnownProblem>>(
    '/web/problemMeasure/page',
    quiet,
  ),
  queryProblemCategoryList: get<void, { id: string; problemCategoryName: string }[] | null>('/web/problemCategory/list', quiet),
  queryDictionaryList: get<{ typeCode: 'problemLevel' }, { enCode: string; fullName: string }[] | null>(
    '/web/common/queryDictionaryDataList/{typeCode}',
    quiet,
  ),
  queryProductionPersonnelList: post<void, Worker[] | null>('/web/config/queryProductionPersonnelList', quiet),
}
