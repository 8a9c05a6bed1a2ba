/*
 * Checks that input is remembered for each batch separately when a repeated search builds new row
 * objects for the same order row.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import type { PagedList } from '@/kit/pagedList'
import type { OrderLine } from '../records'
import type { OfferedLine } from './offeredLine'
import { useEnteredLines } from './useEnteredLines'

test('after a search, input for one batch of a line does not appear for the other batch', () => {
  const enteredLines = useEnteredLines(() => '')
  const search = () =>
    ['P1', 'P2'].map(batchNo => enteredLines.offer({ orderNo: 'CD1', rowIndex: 10, batchNo, stoveBatchNo: 'L1' } as OrderLine))
  const list = reactive({ rows: [] as OfferedLine[] })
  // The watcher does not run at once: it has to exist before rows are assigned, or no row would be
  // remembered.
  enteredLines.watch(list as PagedList<ReturnType<typeof enteredLines.offer>>)
  list.rows = search()
  list.rows[0].quantity = 5
  expect(search().map(({ quantity }) => quantity)).toEqual([5, ''])
})
