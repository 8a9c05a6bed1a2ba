import { endpoints } from '@/api/request'
import type { Mould } from '../records'

/** Mould mounted for a task. */
export interface MouldMount {
  /** Id of the mounting, not of the mould. */
  id?: string
  /** Number of the mounted mould. Empty if none is mounted. */
  moldNo?: string
  /** Product of the task. */
  productCode?: string
  /** Number of the mould that was assigned to the task. */
  productionModeNo?: string
}

interface FittingQuery {
  moldNo: string
  itemCodeList: string[]
  productionOrderCode: string
  /** Only moulds in stock. */
  statusArr: '1'
  pageNo: 1
  currentPage: 1
  pageSize: 20
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

// unconfirmed: the paths
export const mounting = {
  getMount: me.get<{ productionOrderCode: string }, MouldMount | null>('/getUpperMoldInfo', { options: { load: false } }),
  findFitting: me.post<FittingQuery, { list?: Pick<Mould, 'id' | 'moldNo'>[] | null } | null>('/queryMould'),
  mount: me.post<{ id?: string; moldId: string; moldNo: string }>('/upperMold'),
  unmount: me.post<{ id?: string; moldNo?: string }>('/unloadMold'),
}
