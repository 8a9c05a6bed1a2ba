import { ref } from 'vue'
import { usePagedList, type PagedList } from '@/kit/pagedList'
import { usePage } from '@/kit/pages/usePage'
import type { PieceEdition } from './edition'
import { findRecords, recordsAtOnce, type PieceRecord } from './service'
import { isWaiting } from './shown'
import { usePieceChanges } from './usePieceChanges'

/** Piecework reports of a task, or all that concern the user, with the actions on them. */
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
  /** Reports of the selected view. All are loaded already, so another view needs no request. */
  const visibleRecords = Object.create(records, {
    rows: { get: () => (view.value === 'all' ? records.rows : records.rows.filter(isWaiting)) },
  }) as PagedList<PieceRecord>

  return { code, view, visibleRecords, ...usePieceChanges(() => records.rows, records.refresh) }
}

export type PieceRecords = ReturnType<typeof usePieceRecords>
