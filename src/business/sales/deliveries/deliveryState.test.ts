/*
 * Checks which edition record governs changes to a stored delivery, or that none does once it was
 * sent.
 */
import { expect, test } from 'vitest'
import { editionForChanges } from './deliveryState'
import { lumbriskDeliveries as lumbrisk } from '../editions/lumbrisk'
import { vantrelDeliveries as vantrel } from '../editions/vantrel'

/**
 * It has no `omProductinfoid`, so a delivery with just this line counts as one without an order.
 */
const line = { omProductmodel: 'P', omProductname: '产品' }
test.each([
  ['what a customer gets without an order', { omState: 'draft', deliverProductList: [line] }, lumbrisk, lumbrisk],
  ['an order', { omState: 'draft', deliverOrderType: 'order' }, lumbrisk, lumbrisk.editionForOrders],
  [
    'an order that only its lines name',
    { omState: 'draft', deliverProductList: [{ ...line, omProductinfoid: '7' }] },
    lumbrisk,
    lumbrisk.editionForOrders,
  ],
  ['an order on the same page', { omState: 'draft', deliverOrderType: 'order' }, vantrel, vantrel],
  ['what was sent', { omState: 'forout', deliverOrderType: 'order' }, lumbrisk, undefined],
] as const)('%s is changed by its own rules', (_, { ...delivery }, edition, rules) => {
  // `toBe` compares identity: lumbrisk's record for orders must be returned itself, not a
  // lookalike. Vantrel has no such record and falls back to its own.
  expect(editionForChanges(delivery as never, edition)).toBe(rules)
})
