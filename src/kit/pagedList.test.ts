import { beforeEach, expect, test } from 'vitest'
import { refuse, shownToast, toast } from './notices/toast'
import { usePagedList } from './pagedList'
import { Refused } from './refused'

const stock = ['a1', 'a2', 'a3', 'a4', 'a5', 'b1', 'b2']
let asked: { keyWord: string; pageNo: number }[]
let fails: boolean
let query: { keyWord: string }

beforeEach(() => {
  asked = []
  fails = false
  query = { keyWord: '' }
})

const open = () =>
  usePagedList(
    () => query,
    async ({ keyWord, pageNo, pageSize }) => {
      asked.push({ keyWord, pageNo })
      if (fails) {
        refuse('no network')
        throw new Refused('no network')
      }
      const rows = stock.filter(row => row.startsWith(keyWord))
      return { list: rows.slice((pageNo - 1) * pageSize, pageNo * pageSize), total: rows.length }
    },
    2,
  )

test('pages append up to the total, and all belong to the query of the first', async () => {
  const shown = open()
  await shown.more()
  query.keyWord = 'b'
  for (let page = 2; page < 7; page++) await shown.more()
  expect(shown.rows).toEqual(stock)
  expect([shown.loadStatus, asked.length]).toEqual(['nomore', 4])
})

test('a failed page is asked again, so that no row is missing', async () => {
  const shown = open()
  await shown.reload()
  fails = true
  await shown.more()
  expect([shown.failed, shown.rows.length]).toEqual([true, 2])
  fails = false
  await shown.more()
  expect(shown.rows).toEqual(stock.slice(0, 4))
})

test('rows of another query do not stay while the new one is asked, nor when it fails', async () => {
  const shown = open()
  await shown.reload()
  void shown.reload()
  expect(shown.rows).toHaveLength(2)
  query.keyWord = 'b'
  fails = true
  const failing = shown.reload()
  expect(shown.rows).toEqual([])
  await failing
  expect(shown.rows).toEqual([])
  fails = false
  await shown.more()
  expect(shown.rows).toEqual(['b1', 'b2'])
})

test('a slow answer to an older search is dropped', async () => {
  const shown = open()
  const older = shown.reload()
  query.keyWord = 'b'
  await Promise.all([older, shown.reload()])
  expect(shown.rows).toEqual(['b1', 'b2'])
})

test('after a change all that was loaded comes anew, and no row is missing behind it', async () => {
  const shown = open()
  await shown.more()
  await shown.more()
  const [gone] = stock.splice(1, 1)
  fails = true
  await shown.refresh()
  expect(shown.rows).toHaveLength(4)
  fails = false
  await shown.more()
  expect(shown.rows).toEqual(['a1', 'a3', 'a4', 'a5'])
  await shown.more()
  expect(shown.rows).toEqual(stock)
  stock.splice(1, 0, gone)
})

test('what went well is read beside the failure of the list that should show it, and not with that of a later page', async () => {
  const shown = open()
  await shown.reload()
  fails = true
  toast('deleted')
  await shown.refresh()
  expect([shownToast.text, shown.isOutdated]).toEqual(['deleted\nno network', true])
  fails = false
  await shown.refresh()
  fails = true
  toast('deleted')
  await shown.more()
  expect(shownToast.text).toBe('no network')
})
