/*
 * Checks how lines of a delivery are matched when it comes again from its service. One table
 * compares two deliveries by content with `saySame`. The other runs a `recogniser` twice, first on
 * what was stored and then on what came, and looks at which `row_id` each line has kept.
 */
import { expect, test } from 'vitest'
import { deliveryInHand, writtenIn, writtenInLine } from './deliveries/deliveryInHand'
import type { StoredDelivery } from './deliveries/records'
import { recogniser, saySame } from './recognised'

/**
 * Lines share the product 'M-1' unless a case names another, so that ids or quantities have to
 * tell them apart.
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
const delivery = (...deliverProductList: object[]) => deliveryInHand({ id: '7', deliverProductList } as StoredDelivery)

// An id counts only if both deliveries have it. With 1 and 2 on both sides, exchanged quantities
// make a difference; the new ids 3 and 4 leave only what is written to compare.
test.each([
  ['in another order', [line('2', '5.000000'), line('1', 3)], true],
  ['with new ids', [line('4', 5), line('3', 3)], true],
  ['with quantities that have changed places', [line('1', 5), line('2', 3)], false],
  ['with one line less', [line('1', 3)], false],
])('a delivery that comes %s', (_, came, isSame) =>
  expect(saySame(delivery(...came), delivery(line('1', 3), line('2', 5)), writtenIn)).toBe(isSame),
)

/**
 * `are` gives, for each line that came, its place among `had` followed by `added`.
 */
const [bolt, nut] = ['M-2', 'M-3']
test.each<[string, { had: object[]; removed?: number; added?: object[]; came: object[]; are: (number | 'new')[] }]>([
  [
    'turned round and with new ids',
    { had: [line('1', 3), line('2', 5, bolt)], came: [line('3', 9, bolt), line('4', 3)], are: [1, 0] },
  ],
  [
    'by their ids where a product stands there twice',
    { had: [line('1', 3), line('2', 5)], came: [line('2', 3), line('1', 5)], are: [1, 0] },
  ],
  [
    'by what they say where those are new',
    { had: [line('1', 3), line('2', 5)], came: [line('3', 5), line('4', 9)], are: [1, 0] },
  ],
  [
    'not as another product that has got their id',
    { had: [line('1', 3), line('2', 5, bolt)], came: [line('1', 5, bolt)], are: [1] },
  ],
  ['beside a second line of the product', { had: [line('1', 3)], came: [line('2', 3), line('1', 9)], are: ['new', 0] }],
  [
    'also those that were removed here',
    { had: [line('1', 3), line('2', 5)], removed: 0, came: [line('3', 3), line('4', 5)], are: [0, 1] },
  ],
  [
    'also those that were stored without an answer',
    { had: [line('1', 3)], added: [line(undefined, 5, nut)], came: [line('2', 5, nut), line('1', 3)], are: [1, 0] },
  ],
  [
    'but not those that a colleague has added too',
    { had: [line('1', 3)], added: [line(undefined, 5, nut)], came: [line('2', 8, nut), line('1', 3)], are: ['new', 0] },
  ],
  [
    'unless they are of an order, in which they are only once',
    { had: [], added: [line(undefined, 5, nut, '8')], came: [line('2', 8, nut, '8')], are: [0] },
  ],
])('lines that come anew are known: %s', (_, { had, removed, added = [], came, are }) => {
  // Both calls need this same function, since it remembers the lines of the previous call.
  const recognised = recogniser(writtenInLine)
  const { lines } = recognised(delivery(...had), { lines: [] })
  // An ordered line has its `omProductinfoid` as `row_id`, by which '8' is found although 5 has
  // become 8.
  const news = delivery(...added).lines.map(entry => ({ ...entry, row_id: entry.omProductinfoid ?? 'added' }))
  // Without `removed`, every line stays.
  const shown = [...lines.filter((_line, at) => at !== removed), ...news]
  // Removed lines are still counted here, so places don't shift.
  const rows = [...lines, ...news].map(({ row_id }) => row_id)
  // A line that was not recognised has a fresh `row_id`, hence -1.
  const found = recognised(delivery(...came), { lines: shown }).lines.map(({ row_id }) => rows.indexOf(row_id))
  expect(found).toEqual(are.map(at => (at === 'new' ? -1 : at)))
})
