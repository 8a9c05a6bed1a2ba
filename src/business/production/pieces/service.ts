import { endpoints } from '@/api/request'
import { currentUser } from '@/api/userInfo'
import type { PageAsked } from '@/kit/pagedList'
import type { Quantity } from '../records'
import type { PieceEdition } from './edition'
import type { PieceEntry } from './report'

/** How many pieces somebody has made, for which he is paid. */
export interface PieceRecord {
  id: string
  repWorkName?: string
  productionOrderCode: string
  productContent?: string
  processName?: string
  repNum?: Quantity
  updateTime?: string
  /** "0": it waits for its approval. */
  accountStatus?: string | number
  // What follows is unconfirmed.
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

interface RecordsAsked extends PageAsked {
  currentPage: number
  repWorkAccount?: string
  repWorkName: string | string[]
  productionOrderCode?: string
}

const { get, post } = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')
// The pages show by themselves that they wait.
const quiet = { options: { load: false } }

/** Reports by the piece. All paths are unconfirmed. */
export const pieces = {
  getRecords: post<RecordsAsked, { list?: PieceRecord[] | null; total?: number } | null>('/queryPriceRepPage', quiet),
  getStations: get<undefined, Station[] | null>('/stationList'),
  report: post<PieceEntry[]>('/insertRep'),
  approve: post<{ id: string }>('/auditRepRecord'),
  remove: post<{ id: string }>('/delRepRecord'),
}

/** They come all at once. */
export const recordsAtOnce = 9999

/** What the user has reported or may approve, of one task or of all. The service knows which that is. */
export async function findRecords(
  edition: PieceEdition,
  productionOrderCode?: string,
  page = { pageNo: 1, pageSize: recordsAtOnce },
) {
  const { userAccount, userName = '' } = currentUser()
  const asked = { repWorkAccount: userAccount, repWorkName: edition.askedFor(userName), productionOrderCode }
  return (await pieces.getRecords({ currentPage: page.pageNo, ...page, ...asked })).data
}
