/*
 * Tests how reloaded deliveries are compared with and matched to earlier ones, although ids and
 * line order may have changed. Both tables build plain lines, turn them into form data and pass
 * them to `hasSameContent` or a line matcher.
 */
import { expect, test } from 'vitest'
import { deliveryFormData, deliveryContent, deliveryLineContent } from './deliveries/deliveryFormData'
import type { StoredDelivery } from './deliveries/records'
import { createLineMatcher, hasSameContent } from './lineMatching'

/**
 * Without a model, lines are of the same product, 'M-1', so that ids or contents have to tell them
 * apart.
 */
const line = (
  id: string | undefined,
  deliverUnitQuantity: number | string,
  omProductmodel = 'M-1',
  omProductinfoid?: string,
) => ({
  id,
  omProductmodel,
  omProductname: '支架',
  deliverUnitQuantity,
  omProductinfoid,
})
const delivery = (...deliverProductList: object[]) => deliveryFormData({ id: '7', deliverProductList } as StoredDelivery)

test.each([
  ['in another order', [line('2', '5.000000'), line('1', 3)], true],
  ['with new ids', [line('4', 5), line('3', 3)], true],
  ['with quantities that have changed places', [line('1', 5), line('2', 3)], false],
  ['with one line less', [line('1', 3)], false],
])('whether a delivery has the same content as one that is loaded %s', (_, loadedLines, isSame) =>
  expect(hasSameContent(delivery(...loadedLines), delivery(line('1', 3), line('2', 5)), deliveryContent)).toBe(isSame),
)

/**
 * Models other than the default 'M-1' make separate products. Where ids are new, loaded quantities
 * 3 and 5 against reloaded 5 and 9 give [1, 0]: the 5 matches by content, then the 9 takes the
 * line that is left.
 */
const [bolt, nut] = ['M-2', 'M-3']
test.each<
  [string, { loaded: object[]; removedIndex?: number; added?: object[]; reloaded: object[]; expected: (number | 'new')[] }]
>([
  [
    'turned round and with new ids',
    { loaded: [line('1', 3), line('2', 5, bolt)], reloaded: [line('3', 9, bolt), line('4', 3)], expected: [1, 0] },
  ],
  [
    'by their ids where a product stands there twice',
    { loaded: [line('1', 3), line('2', 5)], reloaded: [line('2', 3), line('1', 5)], expected: [1, 0] },
  ],
  [
    'by what they say where those are new',
    { loaded: [line('1', 3), line('2', 5)], reloaded: [line('3', 5), line('4', 9)], expected: [1, 0] },
  ],
  [
    'not as another product that has got their id',
    { loaded: [line('1', 3), line('2', 5, bolt)], reloaded: [line('1', 5, bolt)], expected: [1] },
  ],
  [
    'beside a second line of the product',
    { loaded: [line('1', 3)], reloaded: [line('2', 3), line('1', 9)], expected: ['new', 0] },
  ],
  [
    'also those that were removed here',
    { loaded: [line('1', 3), line('2', 5)], removedIndex: 0, reloaded: [line('3', 3), line('4', 5)], expected: [0, 1] },
  ],
  [
    'also those that were stored without an answer',
    { loaded: [line('1', 3)], added: [line(undefined, 5, nut)], reloaded: [line('2', 5, nut), line('1', 3)], expected: [1, 0] },
  ],
  [
    'but not those that a colleague has added too',
    {
      loaded: [line('1', 3)],
      added: [line(undefined, 5, nut)],
      reloaded: [line('2', 8, nut), line('1', 3)],
      expected: ['new', 0],
    },
  ],
  [
    'unless they are of an order, in which they are only once',
    { loaded: [], added: [line(undefined, 5, nut, '8')], reloaded: [line('2', 8, nut, '8')], expected: [0] },
  ],
])('reloaded lines are matched with the earlier ones: %s', (_, { loaded, removedIndex, added = [], reloaded, expected }) => {
  // The matcher remembers the lines of its last call, so each case needs its own. The first call
  // assigns the row ids and the second has to find them again. `rows` also contains the removed
  // line, so `expected` counts it. A line with a fresh row id gives -1, written as 'new'.
  const matchLines = createLineMatcher(deliveryLineContent)
  const { lines } = matchLines(delivery(...loaded), { lines: [] })
  const newLines = delivery(...added).lines.map(entry => ({ ...entry, row_id: entry.omProductinfoid ?? 'added' }))
  const formLines = [...lines.filter((_line, at) => at !== removedIndex), ...newLines]
  const rows = [...lines, ...newLines].map(({ row_id }) => row_id)
  const indexes = matchLines(delivery(...reloaded), { lines: formLines }).lines.map(({ row_id }) => rows.indexOf(row_id))
  expect(indexes).toEqual(expected.map(at => (at === 'new' ? -1 : at)))
})
