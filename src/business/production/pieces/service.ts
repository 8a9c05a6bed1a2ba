import { endpoints } from '@/api/request'
import { currentUser } from '@/api/userInfo'
import type { PageRequest } from '@/kit/pagedList'
import type { Quantity } from '../records'
import type { PieceEdition } from './edition'
import type { PieceEntry } from './report'

/** Piecework report of a worker, who is paid by the piece. */
export interface PieceRecord {
  id: string
  repWorkName?: string
  productionOrderCode: string
  productContent?: string
  processName?: string
  repNum?: Quantity
  updateTime?: string
  /** "0": not approved yet. */
  accountStatus?: string | number
  // unconfirmed: the names of the fields below
  stationName?: string
  productionEquipName?: string
  modeName?: string
  productionShift?: string
  orderCode?: string
}

export interface Station {
  stationCode: string
  stationName?: string
}

interface PieceQuery extends PageRequest {
  currentPage: number
  repWorkAccount?: string
  repWorkName: string | string[]
  productionOrderCode?: string
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
// Without the global loading indicator, since the pages show their own.
const quiet = { options: { load: false } }

/** Calls for piecework reports. unconfirmed: the paths */
export const pieces = {
  getRecords: post<PieceQuery, { list?: PieceRecord[] | null; total?: number } | null>('/queryPriceRepPage', quiet),
  getStations: get<undefined, Station[] | null>('/stationList'),
  report: post<PieceEntry[]>('/insertRep'),
  approve: post<{ id: string }>('/auditRepRecord'),
  remove: post<{ id: string }>('/delRepRecord'),
}

/** Page size that returns all reports at once. */
export const recordsAtOnce = 9999

/** Loads the reports that the user has made or may approve, for one task or for all. The service selects them by the user. */
export async function findRecords(
  edition: PieceEdition,
  productionOrderCode?: string,
  page = { pageNo: 1, pageSize: recordsAtOnce },
) {
  const { userAccount, userName = '' } = currentUser()
  const query = { repWorkAccount: userAccount, repWorkName: edition.formatUserName(userName), productionOrderCode }
  return (await pieces.getRecords({ currentPage: page.pageNo, ...page, ...query })).data
}
