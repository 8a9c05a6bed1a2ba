import { toast } from './notices/toast'
import type { Reply } from './reply'

/**
 * Tells the user that something is done, and lets what the page shows of it come anew. Where only that fails, he is told once more:
 * the failure must not be the last word, or he does it again.
 */
export async function tellAndRenew(text: string | undefined, reply: Reply<unknown>) {
  const tell = () => toast(text || '操作成功', { icon: 'success' })
  tell()
  await reply.again()
  if (reply.state === 'failed') tell()
}
