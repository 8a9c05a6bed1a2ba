import type { ApiResponse } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import type { Reply } from '@/kit/reply'
import { tellAndRenew } from '@/kit/tellAndRenew'

/** Deletes something and says so. After a failure `renew` loads what there is: it may be gone all the same. */
async function deleteAndLook(send: () => Promise<ApiResponse>, renew: () => Promise<boolean>, isThere: () => boolean) {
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

interface Form {
  stored: Reply<unknown>
  fill(change: () => unknown): void
}

/**
 * The same for one of the entries that a form over a stored record has below `name`, such as a line. The service has it no more, so
 * that whoever has entered nothing else has nothing to lose. `text`: what he reads, if not what the service says.
 */
export async function deleteFromForm<Name extends string, Entry>(
  { stored, fill }: Form,
  form: { [Key in Name]?: Entry[] | null },
  name: Name,
  isIt: (entry: Entry) => boolean,
  send: () => Promise<{ msg: string }>,
  text?: string,
) {
  const entries = (): Entry[] => form[name] ?? []
  const reply = await sendAndLook(send, async () => (await stored.again()) && !entries().some(isIt))
  fill(() => (form[name] = entries().filter(entry => !isIt(entry))))
  // Awaited: a new line in place of the only one would else seem to be that one with another id, and would not be shown.
  await tellAndRenew(text ?? reply?.msg, stored)
}
