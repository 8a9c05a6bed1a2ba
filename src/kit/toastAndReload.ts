import { toast } from './notices/toast'
import type { Reply } from './reply'

/** Shows a success message, and reloads the data of the page. */
export async function toastAndReload(text: string | undefined, reply: Reply<unknown>) {
  toast(text || '操作成功', { icon: 'success' })
  await reply.reload()
}
