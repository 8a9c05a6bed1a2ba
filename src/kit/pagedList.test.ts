/*
 * Runs `usePagedList` with pages of two rows against a small service in memory. The tests steer it
 * through `query` and `isFailing`, which are read when a call starts, and count its calls in
 * `requests`. These are reset before each test, but `stock` is not: a test that removes a row has
 * to put it back.
 */
import { beforeEach, expect, test } from 'vitest'
import { showError, shownToast, toast } from './notices/toast'
import { usePagedList } from './pagedList'
import { ReportedError } from './reportedError'

const stock = ['a1', 'a2', 'a3', 'a4', 'a5', 'b1', 'b2']
let requests: { keyWord: string; pageNo: number }[]
let isFailing: boolean
let query: { keyWord: string }

beforeEach(() => {
  requests = []
  isFailing = false
  query = { keyWord: '' }
})

const open = () =>
  usePagedList(
    () => query,
    async ({ keyWord, pageNo, pageSize }) => {
      requests.push({ keyWord, pageNo })
      if (isFailing) {
        showError('no network')
        // Carries the same text as the toast, since `showWithLastSuccess` looks for the error's
        // message among the recent ones.
        throw new ReportedError('no network')
      }
      const rows = stock.filter(row => row.startsWith(keyWord))
      return { list: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
    },
    2,
  )

test('pages are appended up to the total, all with the query of the first one', async () => {
  const shown = open()
  await shown.loadMore()
  query.keyWord = 'b'
  // Seven rows fill four pages. The calls for pages 5 and 6 send nothing, because the status is
  // `nomore` by then.
  for (let page = 2; page < 7; page++) await shown.loadMore()
  expect(shown.rows).toEqual(stock)
  expect([shown.loadStatus, requests.length]).toEqual(['nomore', 4])
})

test('a failed page is loaded again, so that no row is missing', async () => {
  const shown = open()
  await shown.reload()
  isFailing = true
  await shown.loadMore()
  expect([shown.hasFailed, shown.rows.length]).toEqual([true, 2])
  isFailing = false
  await shown.loadMore()
  expect(shown.rows).toEqual(stock.slice(0, 4))
})

test('the rows of another query are removed while the new one is loaded, and also when that fails', async () => {
  const shown = open()
  await shown.reload()
  // Not awaited, to see the rows during loading: with an unchanged query they stay.
  void shown.reload()
  expect(shown.rows).toHaveLength(2)
  query.keyWord = 'b'
  isFailing = true
  const failing = shown.reload()
  expect(shown.rows).toEqual([])
  await failing
  expect(shown.rows).toEqual([])
  isFailing = false
  await shown.loadMore()
  expect(shown.rows).toEqual(['b1', 'b2'])
})

test('a slow answer to an older search is dropped', async () => {
  const shown = open()
  const older = shown.reload()
  query.keyWord = 'b'
  // The newer call has raised the call number, so the older answer no longer matches and is
  // ignored.
  await Promise.all([older, shown.reload()])
  expect(shown.rows).toEqual(['b1', 'b2'])
})

test('after a change all loaded pages are reloaded, and the next one leaves no row out', async () => {
  const shown = open()
  await shown.loadMore()
  await shown.loadMore()
  const [removedRow] = stock.splice(1, 1)
  isFailing = true
  await shown.refresh()
  expect(shown.rows).toHaveLength(4)
  isFailing = false
  // The failed refresh left the list stale, so this call fetches rows 1 to 4 again instead of page
  // 3, which would skip `a5`.
  await shown.loadMore()
  expect(shown.rows).toEqual(['a1', 'a3', 'a4', 'a5'])
  await shown.loadMore()
  expect(shown.rows).toEqual(stock)
  stock.splice(1, 0, removedRow)
})

test('a list that was loaded to its end stays complete with each refresh', async () => {
  const shown = open()
  for (let page = 1; page < 5; page++) await shown.loadMore()
  // A refresh that returns 7 rows counts only 3 full pages. The second one must round 7 / 2 up to
  // 4, or it would ask for 6 rows and lose `b2`.
  for (let refresh = 1; refresh < 3; refresh++) {
    await shown.refresh()
    expect(shown.rows).toEqual(stock)
  }
})

test('a success message stays beside the error of the list that should show it, but not beside that of a later page', async () => {
  const shown = open()
  await shown.reload()
  isFailing = true
  toast('deleted')
  await shown.refresh()
  expect([shownToast.text, shown.isOutdated]).toEqual(['deleted\nno network', true])
  isFailing = false
  // Ends the stale state; otherwise `loadMore` would reload the shown rows and join both messages
  // again.
  await shown.refresh()
  isFailing = true
  toast('deleted')
  await shown.loadMore()
  expect(shownToast.text).toBe('no network')
})
