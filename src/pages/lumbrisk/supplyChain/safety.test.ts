/*
 * Checks the data handling of safety checks without any page: the query of the list, the draft
 * that the form edits, and the request bodies made from it. Drafts are built with `draftOf` from
 * items as the service returns them, then changed or judged, and finally tested for completeness
 * or turned into a body. Bodies are compared in the form in which they are transmitted.
 */
import { expect, test } from 'vitest'
import { checkQuery } from './checks/checkQuery'
import { checkBody, draftOf, isComplete, judge, newCheckBody, newProblem } from './entry/placeCheck'
import type { CheckItem } from './records'

const day = '2026-12-01'
// Each row holds a title, the key word, the filters (status, place, days) and the expected query.
// Empty filters are left out of the query, and the key word is trimmed. Times are added only if
// both days are given.
test.each([
  ['nothing is on', ' ', ['', '', []], {}],
  [
    'a status and a place, with their names',
    '',
    ['CHECKING', 'A1', []],
    { status: 'CHECKING', statusName: '检查中', addressCode: 'A1', addressName: '配电室' },
  ],
  [
    'whole days',
    ' 配电 ',
    ['', '', [day, day]],
    { startRecordDate: `${day} 00:00:00`, endRecordDate: `${day} 23:59:59`, keyWord: '配电' },
  ],
  ['one day alone as it is', '', ['', '', [day]], { startRecordDate: day }],
  ['the last day alone too', '', ['', '', ['', day]], { endRecordDate: day }],
] as const)('query of the list: %s', (_, keyWord, [status, addressCode, days], query) => {
  const labels = { status: '检查中', addressCode: '配电室' }
  expect(checkQuery(keyWord, { status, addressCode, days: [...days] }, labels)).toEqual(query)
})

/**
 * Has all required fields but no `projectId`, so it counts as an additional problem unless a test
 * adds one.
 */
const unsafe = { checkResult: '漏油', problemCategoryId: 'c', problemLevelCode: 'NORMAL', violatorsName: '王强' }
const draftWith = (...projects: CheckItem[]) => draftOf({ addressId: 'a', addressCode: 'A1', projects })

test('check items come first, are normal by default, and have no problem data while they are normal', () => {
  // The additional problem comes first here and claims to be normal. It still ends up last and
  // abnormal, because without a `projectId` its `recordResult` is ignored.
  const { projects } = draftWith(
    { ...unsafe, violatorsList: null, recordResult: 'NORMAL' },
    { projectId: 'p1', recordResult: 'NORMAL', checkResult: '旧' },
    { projectId: 'p2', recordResult: null },
  )
  expect(projects.map(({ projectId, recordResult }) => [projectId, recordResult])).toEqual([
    ['p1', 'NORMAL'],
    ['p2', 'NORMAL'],
    ['', 'ABNORMAL'],
  ])
  // The old description 旧 is dropped, since the item is normal.
  expect(projects[0].checkResult).toBe('')
  expect(projects[2]).toMatchObject({ ...unsafe, violatorsList: [] })
  // `judge` changes the item itself and returns it, so the calls can be nested.
  expect(judge(judge(projects[1], 'ABNORMAL'), 'NORMAL')).toMatchObject({ recordResult: 'NORMAL', violatorsName: '' })
})

test('a stored problem keeps its key if the order changes or a colleague removes another problem', () => {
  const rowsOf = (...texts: string[]) =>
    Object.fromEntries(
      draftWith(...texts.map(checkResult => ({ ...unsafe, checkResult }))).projects.map(row => [row.checkResult, row.row_id]),
    )
  // Keys consist of a counter per description and the description, such as "1 漏油". Neither the
  // position nor the other problems matter as long as the descriptions differ.
  const rowIds = rowsOf('漏油', '堵塞', '破损')
  expect(rowsOf('破损', '堵塞', '漏油')).toEqual(rowIds)
  expect(rowIds).toMatchObject(rowsOf('破损'))
  // Equal descriptions are told apart by the counter: "1 漏油" and "2 漏油".
  const [one, other] = draftWith(unsafe, unsafe).projects
  expect(one.row_id).not.toBe(other.row_id)
})

test.each(Object.keys(unsafe))('a problem without its %s cannot be saved', field => {
  // Proves that the problem is complete, so that the failures below come from the one changed
  // field. The item `p` is normal and needs no data.
  expect(isComplete(draftWith({ projectId: 'p' }, unsafe))).toBe(true)
  // Blanks do not count as an entry.
  expect(isComplete(draftWith({ projectId: 'p' }, { ...unsafe, [field]: ' ' }))).toBe(false)
  // A predefined item needs the same fields once it is abnormal. The null becomes an empty text in
  // the draft.
  expect(isComplete(draftWith({ ...unsafe, projectId: 'p', recordResult: 'ABNORMAL', [field]: null }))).toBe(false)
})

test('a place is sent as the first one of a new check, as a further one, or as a changed one', () => {
  const draft = draftWith({ projectId: 'p' }, { projectId: 'q' })
  // The new problem makes the overall result ABNORMAL, although both check items are normal.
  draft.projects.push(newProblem())
  Object.assign(draft, { photo: { filePath: '/1.jpg', fileUrl: '' }, remark: '急' })
  const place = { addressId: 'a', addressCode: 'A1', img: '/1.jpg', remark: '急', recordResult: 'ABNORMAL' }
  // Serializing removes fields that are undefined, such as `row_id` and the outer `projects`.
  // Without this step, `toHaveProperty` would still find them.
  const asSent = (body: object) => JSON.parse(JSON.stringify(body))

  const created = asSent(newCheckBody({ ...draft, facCode: 'F1' }))
  expect(created).toMatchObject({ facCode: 'F1', address: place })
  expect(created).not.toHaveProperty('projects')
  expect(created.address.projects.map(({ projectId, index }: CheckItem & { index: number }) => [projectId, index])).toEqual([
    ['p', 0],
    ['q', 1],
    ['', 2],
  ])
  expect(created.address.projects[0]).not.toHaveProperty('row_id')

  const added = asSent(checkBody({ ...draft, recordId: 'r' }))
  expect(added).toMatchObject({ recordId: 'r', recordAddressId: '', ...place })
  // Without a stored place, `id` is left out entirely, while `recordAddressId` is sent as an empty
  // text. With the id "e", both carry it.
  expect(added).not.toHaveProperty('id')
  expect(asSent(checkBody({ ...draft, recordId: 'r', id: 'e' }))).toMatchObject({ recordId: 'r', recordAddressId: 'e', id: 'e' })
})
