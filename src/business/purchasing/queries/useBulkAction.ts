import type { ApiResponse } from '@/api/request'
import type { Ticks } from '@/components/lists/useTicks'
import { wasPromptedRecently, hasChanged } from '@/kit/news'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'

/**
 * Runs an action for all ticked rows after a confirmation. `isAllowed`: whether a row allows the action; `refusal`: message if a
 * row does not.
 */
export function useBulkAction<Row extends { id: string }>(
  list: PagedList<Row>,
  ticks: Ticks<Row>,
  {
    isAllowed,
    refusal,
    question,
    send,
  }: { isAllowed: (row: Row) => boolean; refusal: string; question: string; send: (rows: Row[]) => Promise<ApiResponse> },
) {
  /** Rows of the last message that the content has changed, and its time. */
  let lastNotice = { ids: [] as string[], at: -Infinity }
  /**
   * Reloads the list and ticks the same rows again, as far as they still allow the action. Returns whether the rows are
   * unchanged; undefined if the list did not load.
   */
  async function renewRows(rows: Row[]) {
    if (!(await list.refresh())) return
    const ids = rows.map(({ id }) => id)
    const currentRows = list.rows.filter(row => ids.includes(row.id) && isAllowed(row))
    ticks.clear()
    currentRows.forEach(ticks.toggle)
    const wasNotified = wasPromptedRecently(lastNotice.at) && ids.every(id => lastNotice.ids.includes(id))
    return currentRows.length === rows.length && (wasNotified || !hasChanged(rows, currentRows))
  }

  return useSubmit(async () => {
    const tickedRows = ticks.ticked.value
    if (!tickedRows.length) return showError('请至少选择一条数据！')
    if (!tickedRows.every(isAllowed)) return showError(refusal)
    const isUnchanged = await renewRows(tickedRows)
    if (isUnchanged === false) {
      lastNotice = { ids: tickedRows.map(({ id }) => id), at: Date.now() }
      showError('内容刚刚更新，请核对后再提交', { duration: 2500 })
    }
    if (!isUnchanged || !(await askUser(question))) return
    const rows = ticks.ticked.value
    const { msg } = await send(rows).catch(async error => {
      await renewRows(rows)
      throw error
    })
    toast(msg || '操作成功', { icon: 'success' })
    ticks.clear()
    await list.reload()
  })
}
