import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'

/** Deletes something and says so. After a failure `renew` loads what there is: it may be gone all the same. */
export async function deleteAndLook(send: () => Promise<ApiResponse>, renew: () => Promise<boolean>, isThere: () => boolean) {
  const reply = await sendAndLook(send, async () => (await renew()) && !isThere())
  toast(reply?.msg || '操作成功', { icon: 'success' })
}

/** The same for what stands in a list, which then comes anew. `isIt`: whether a row is still what was deleted. */
export async function deleteFromList<Row extends object>(
  list: PagedList<Row>,
  isIt: (row: Row) => boolean,
  send: () => Promise<ApiResponse>,
) {
  await deleteAndLook(send, list.refresh, () => list.rows.some(isIt))
  await list.refresh()
}
