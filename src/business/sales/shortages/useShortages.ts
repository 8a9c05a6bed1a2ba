import { currentUser } from '@/api/userInfo'
import { usePagedList } from '@/kit/pagedList'
import { rowsOf, type SalesService } from '../service'

/** By which the service gathers what is missing. */
export const byProduct = '0'
export const byOrder = '1'

const usual = 20

/** What is missing, page by page. `asked`: of what, and what it is narrowed by, which may also say how many rows a page has. */
export const useShortages = (service: SalesService, asked: () => { queryType: string; pageSize?: unknown }) =>
  usePagedList(
    () => ({ queryAppType: '1', ...asked(), ecid: currentUser().ecid }),
    async page => rowsOf((await service.queryShortageAnalysis(page)).data),
    Number(asked().pageSize) || usual,
  )
