import type { ApiResponse } from '@/api/request'
import type { Ticks } from '@/components/lists/useTicks'
import { hasLooked, isNews } from '@/kit/news'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import type { PagedList } from '@/kit/pagedList'
import { useSubmit } from '@/kit/submit'

/** Does something with all ticked rows at once, after the user has agreed. `refusal`: why it cannot be done with one of them. */
export function useBulkAction<Row extends { id: string }>(
  list: PagedList<Row>,
  ticks: Ticks<Row>,
  {
    may,
    refusal,
    question,
    send,
  }: { may: (row: Row) => boolean; refusal: string; question: string; send: (rows: Row[]) => Promise<ApiResponse> },
) {
  /** Of which rows the user was last told that they have changed, and when. */
  let told = { ids: [] as string[], at: -Infinity }
  /**
   * Somebody may have been faster with one of them: the rows show how they are now, and the others stay ticked. Whether all are as he
   * has ticked them; nothing: they did not come.
   */
  async function renewRows(rows: Row[]) {
    if (!(await list.refresh())) return
    const ids = rows.map(({ id }) => id)
    const now = list.rows.filter(row => ids.includes(row.id) && may(row))
    ticks.clear()
    now.forEach(ticks.toggle)
    const isToldOf = hasLooked(told.at) && ids.every(id => told.ids.includes(id))
    return now.length === rows.length && (isToldOf || !isNews(rows, now))
  }

  return useSubmit(async () => {
    const seen = ticks.ticked.value
    if (!seen.length) return refuse('请至少选择一条数据！')
    if (!seen.every(may)) return refuse(refusal)
    const areAsSeen = await renewRows(seen)
    if (areAsSeen === false) {
      told = { ids: seen.map(({ id }) => id), at: Date.now() }
      refuse('内容刚刚更新，请核对后再提交', { duration: 2500 })
    }
    if (!areAsSeen || !(await askUser(question))) return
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
