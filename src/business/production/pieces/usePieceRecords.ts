import { ref } from 'vue'
import { usePagedList, type PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import type { PieceEdition } from './edition'
import { findRecords, recordsAtOnce, type PieceRecord } from './service'
import { isWaiting } from './shown'
import { usePieceChanges } from './usePieceChanges'

/** The piece reports of a task, or all that the user has to do with, and what he can do about them. */
export function usePieceRecords(edition: PieceEdition, code?: string) {
  const { onShow, onPullDown } = usePage()
  const view = ref<'all' | 'waiting'>('all')
  const records = usePagedList(
    () => ({}),
    page => findRecords(edition, code, page),
    recordsAtOnce,
  )
  onShow(records.refresh)
  onPullDown(records.reload)
  /** All are there already: another view of them needs no answer. */
  const shown = Object.create(records, {
    rows: { get: () => (view.value === 'all' ? records.rows : records.rows.filter(isWaiting)) },
  }) as PagedList<PieceRecord>

  return { code, view, shown, ...usePieceChanges(() => records.rows, records.refresh) }
}

export type PieceRecords = ReturnType<typeof usePieceRecords>
