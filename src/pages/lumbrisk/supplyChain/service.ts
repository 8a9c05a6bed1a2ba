import { endpoints } from '@/api/request'
import type { CheckBody, NewCheckBody } from './entry/placeCheck'
import type { CheckStatus, KnownProblem, Place, PlaceCheck, SafetyCheck, Worker } from './records'

interface PageQuery {
  pageNo: number
  pageSize: number
}
type Rows<Row> = { list?: Row[] | null; total?: number } | null
/** Selected place, or only the code of a scanned one. */
type PlaceQuery = { recordId?: string; facCode?: string; addressId?: string; addressCode?: string }

const { get, post, put, delete: remove } = endpoints('/yscm', 'gatewayApi')
/** For calls without the global loading indicator: the pages show one of their own. */
const withoutIndicator = { options: { load: false } }

export const safety = {
  getRecordList: post<PageQuery & { currentPage: number }, Rows<SafetyCheck>>('/web/record/page', withoutIndicator),
  getRecordDetail: get<{ id: string }, (SafetyCheck & { details?: PlaceCheck[] | null }) | null>(
    '/web/record/detail/{id}',
    withoutIndicator,
  ),
  updateRecord: post<SafetyCheck>('/app/record/updateRecord'),
  updateStatus: put<{ id: string; status: CheckStatus }>('/web/record/updateStatus'), // unconfirmed: the body
  deleteRecord: remove<{ id: string }>('/web/record/deleteRecord/{id}'),

  addRecord: post<NewCheckBody, { id?: string } | null>('/app/record/addRecord'),
  addRecordProject: post<CheckBody>('/app/record/addRecordProject'),
  updateRecordAddress: put<CheckBody>('/app/record/updateRecordAddress'),
  deleteRecordAddress: remove<{ id: string }>('/web/record/deleteRecordAddress/{id}'),

  /** `recordAddressType`: "SCAN" if places are scanned on site instead of selected in a list. */
  currentConfig: get<void, { recordAddressType?: string } | null>('/web/systemConfig/currentConfig'),
  // unconfirmed: the request bodies of the next four calls, and the fields of a factory
  queryValidFactoryList: get<void, { facCode: string; facName?: string }[] | null>('/app/record/queryValidFactoryList'),
  getAddressList: get<void, Place[] | null>('/app/record/queryAddressList'),
  queryAddressDetail: post<PlaceQuery, PlaceCheck | null>('/app/record/queryAddress'),
  queryAddressForNew: post<PlaceQuery, PlaceCheck | null>('/app/record/queryAddressForNew'),

  queryAddressPage: post<PageQuery & { keyword: string }, Rows<Place>>('/web/address/page', withoutIndicator),
  queryProblemMeasurePage: post<PageQuery & { problemDesc: string; status: 'Y' }, Rows<KnownProblem>>(
    '/web/problemMeasure/page',
    withoutIndicator,
  ),
  queryProblemCategoryList: get<void, { id: string; problemCategoryName: string }[] | null>(
    '/web/problemCategory/list',
    withoutIndicator,
  ),
  queryDictionaryList: get<{ typeCode: 'problemLevel' }, { enCode: string; fullName: string }[] | null>(
    '/web/common/queryDictionaryDataList/{typeCode}',
    withoutIndicator,
  ),
  queryProductionPersonnelList: post<void, Worker[] | null>('/web/config/queryProductionPersonnelList', withoutIndicator),
}
