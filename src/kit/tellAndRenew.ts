import { toast } from './notices/toast'
import type { Reply } from './reply'

/** Tells the user that something is done, and lets what the page shows of it come anew. */
export async function tellAndRenew(text: string | undefined, reply: Reply<unknown>) {
  toast(text || '操作成功', { icon: 'success' })
  await reply.again()
}
