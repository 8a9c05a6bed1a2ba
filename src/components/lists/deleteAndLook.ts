import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'

/** Deletes something and says so. After a failure `renew` loads what there is: it may be gone all the same. */
export async function deleteAndLook(send: () => Promise<ApiResponse>, renew: () => Promise<boolean>, isThere: () => boolean) {
  const reply = await sendAndLook(send, async () => (await renew()) && !isThere())
  toast(reply?.msg || '操作成功', { icon: 'success' })
}
