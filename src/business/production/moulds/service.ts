import { endpoints } from '@/api/request'
import type { Mould } from '../records'

/** The mould of a task. */
export interface MouldMount {
  /** Not that of the mould. */
  id?: string
  /** The one that is on the machine. */
  moldNo?: string
  /** What the task makes with it. */
  productCode?: string
  /** The one that was chosen for the task. */
  productionModeNo?: string
}

interface Fitting {
  moldNo: string
  itemCodeList: string[]
  productionOrderCode: string
  /** In store. */
  statusArr: '1'
  pageNo: 1
  currentPage: 1
  pageSize: 20
}

const me = endpoints('/me/kzrMeWorkOrderProduction', 'gatewayApi')

// All of it is unconfirmed.
export const mounting = {
  getMount: me.get<{ productionOrderCode: string }, MouldMount | null>('/getUpperMoldInfo', { options: { load: false } }),
  findFitting: me.post<Fitting, { list?: Pick<Mould, 'id' | 'moldNo'>[] | null } | null>('/queryMould'),
  mount: me.post<{ id?: string; moldId: string; moldNo: string }>('/upperMold'),
  unmount: me.post<{ id?: string; moldNo?: string }>('/unloadMold'),
}
