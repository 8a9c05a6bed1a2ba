import type { endpoints } from '@/api/request'
import type { Paged, PageQuestion } from './paged'

/** Documents by which goods come in. */
export const stockInService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  listStockIn: post<PageQuestion & { type: string }, Paged<Record<string, unknown>>>('stock-in/list-stock-in'),
  getStockInData: get<object>('stock-in/getStockInData'),
  getStockInDetail: post<{ stockInId: string }>('stock-in/get-stock-in-edit'),
  createStockIn: post<object>('stock-in/create-stock-in'),
  updateStockInWork: post<object>('stock-in/update-stock-in'),
  stockInWorkByBatchList: post<object>('stock-in/create-stock-in-work-batch'),
  batchDeleteStockInWork: post<{ stockInIds: string[] }>('stock-in/delete-stock-in'),
  /** The id stands in the path, and nothing in the body. */
  cancelStockInWork: ({ id }: { id: string | number }) => post<void>(`stock-in/cancelStockInWork/${encodeURIComponent(id)}`)(),
})
