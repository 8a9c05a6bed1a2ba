import { expect, test } from 'vitest'
import { deliveryInHand, writtenIn } from './deliveries/deliveryInHand'
import type { StoredDelivery } from './deliveries/records'
import { recognised, saySame } from './recognised'

const line = (id: string, deliverUnitQuantity: number | string) => ({
  id,
  omProductmodel: 'M-1',
  omProductname: '支架',
  deliverUnitQuantity,
})
const delivery = (...deliverProductList: object[]) => deliveryInHand({ id: '7', deliverProductList } as StoredDelivery)

test.each([
  ['in another order', [line('2', '5.000000'), line('1', 3)], true],
  ['with quantities that have changed places', [line('1', 5), line('2', 3)], false],
  ['with one line less', [line('1', 3)], false],
])('a delivery that comes %s', (_, came, isSame) =>
  expect(saySame(delivery(...came), delivery(line('1', 3), line('2', 5)), writtenIn)).toBe(isSame),
)

test('a line that was stored without an answer is the one that was added', () => {
  const written = delivery(line('1', 3), line('2', 5))
  const [, added] = written.lines
  Object.assign(added, { id: undefined, row_id: 'new' })
  const came = recognised(delivery(line('2', 5), line('1', 3)), written, writtenIn)
  expect(added.row_id).toBe(came.lines[0].row_id)
})
