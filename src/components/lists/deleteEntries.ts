import type { ApiResponse } from '@/api/request'
import { sendAndVerify } from '@/kit/booking'
import { toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import type { Reply } from '@/kit/reply'
import { toastAndReload } from '@/kit/toastAndReload'

/** Deletes something and tells the user. After a failure, `reload` loads the data again, since it may be deleted all the same. */
async function deleteRecord(send: () => Promise<ApiResponse>, reload: () => Promise<boolean>, isThere: () => boolean) {
  const reply = await sendAndVerify(send, async () => (await reload()) && !isThere())
  toast(reply?.msg || '操作成功', { icon: 'success' })
}

/** Deletes rows of a list, and reloads it. `isDeletedRow`: whether a row is one of the deleted ones. */
export async function deleteFromList<Row extends object>(
  list: PagedList<Row>,
  isDeletedRow: (row: Row) => boolean,
  send: () => Promise<ApiResponse>,
) {
  await deleteRecord(send, list.refresh, () => list.rows.some(isDeletedRow))
  await list.refresh()
}

interface Form {
  stored: Reply<unknown>
  fill(change: () => unknown): void
}

/**
 * Deletes an entry from the list `name` of a form over a stored record, such as a line. The removal does not count as user input,
 * since the service has stored it. `text`: message to the user, by default the one of the service.
 */
export async function deleteFromForm<Name extends string, Entry>(
  { stored, fill }: Form,
  form: { [Key in Name]?: Entry[] | null },
  name: Name,
  isDeletedEntry: (entry: Entry) => boolean,
  send: () => Promise<{ msg: string }>,
  text?: string,
) {
  const entries = (): Entry[] => form[name] ?? []
  const reply = await sendAndVerify(send, async () => (await stored.reload()) && !entries().some(isDeletedEntry))
  fill(() => (form[name] = entries().filter(entry => !isDeletedEntry(entry))))
  // Awaited: otherwise a new line that replaces the only one would be taken for the old line with another id, and not be shown.
  await toastAndReload(text ?? reply?.msg, stored)
}
