import { currentUser } from '@/api/userInfo'
import { usePagedList } from '@/kit/pagedList'
import { rowsOf, type SalesService } from '../service'

/** Values of `queryType`: shortages grouped by product or by order. */
export const byProduct = '0'
export const byOrder = '1'

const defaultPageSize = 20

/** Paged list of shortages. `listQuery` returns the query fields, which may include the number of rows per page. */
export const useShortages = (service: SalesService, listQuery: () => { queryType: string; pageSize?: unknown }) =>
  usePagedList(
    () => ({ queryAppType: '1', ...listQuery(), ecid: currentUser().ecid }),
    async page => rowsOf((await service.queryShortageAnalysis(page)).data),
    Number(listQuery().pageSize) || defaultPageSize,
  )
