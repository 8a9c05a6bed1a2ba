/*
 * Checks the order form without a screen: the fields taken from a chosen product, the way from a
 * stored order to a form and back, the order of the validation messages, and the length of a date
 * range. The tenant in the storage decides whether goods are weighed, so it is reset before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { firstFailure } from '@/utils/rules'
import { isTooLong } from './orderStatus'
import { formOf, newOrder, orderBody, orderRules, productFields, type OrderForm } from './orderForm'

/**
 * In these tests 'B' stands for a tenant that weighs its goods, the empty string for one that does
 * not.
 */
const asTenant = (subIndustryItem: string) =>
  storage.set('userInfo', { userId: 'u1', userName: '林晓梅', tenantVO: { subIndustryItem } })
beforeEach(() => asTenant(''))

const line = {
  currentType: 'order' as const,
  omOrder: 'SO1',
  omProductindex: '20',
  omProductname: '螺栓',
  omProductmodel: 'M-2001',
  omQuantity: 3,
  packageAmount: 12,
  saleMethod: 'byLargePackage',
}

test('large packages are converted to packets only for tenants that weigh their goods', () => {
  const productForm = { productCode: 'M-2001', saleOrderLineCode: '20', byPacket: true, operationNo: '' }
  expect(productFields(line)).toMatchObject({ ...productForm, outsourceNum: 3 })
  asTenant('B')
  // 3 large packages of 12 make 36 packets, given as text with six decimals. Without weighing, the
  // 3 is passed on as it came.
  expect(productFields(line)).toMatchObject({ ...productForm, outsourceNum: '36.000000' })
  // A missing package size counts as zero, so the product is zero and not an error.
  expect(productFields({ ...line, packageAmount: null })).toMatchObject({ outsourceNum: '0.000000' })
  expect(productFields({ ...line, saleMethod: 'byPiece' })).toMatchObject({ byPacket: false, outsourceNum: 3 })
  expect(productFields({ currentType: 'product', code: 'M-1', name: '钢板' })).toMatchObject({
    productCode: 'M-1',
    productName: '钢板',
    byPacket: false,
    saleOrderCode: '',
    operationNo: '',
    operationName: '',
    outsourceMaterialCode: '',
  })
})

// The sale method alone turns `byPacket` on here, although 0 was stored. Unknown fields such as
// `kept` pass through the form into the body, and a null name becomes an empty text.
test('a stored order for large packages is counted in packets, whatever was stored', () => {
  const order = { workOrderId: '7', productCode: 'M-1', byPacket: 0, processType: '2', kept: 'x' }
  expect(formOf(order).byPacket).toBe(false)
  const form = formOf({ ...order, saleMethod: 'byLargePackage', outsourceMaterialName: null })
  expect(orderBody(form)).toMatchObject({ workOrderId: '7', kept: 'x', byPacket: 1, outsourceMaterialName: '', outsourceNum: '' })
})

const validOrder: Partial<OrderForm> = { productCode: 'M-1', operationNo: 'P10', outsourceSupplierNo: 'V-001', outsourceNum: '5' }
// Each row changes some fields of a valid order. Rows with two faults fix the order of the rules,
// since the first failure is reported. Rows without a message must pass, among them type 2 without
// a quantity.
test.each<[fields: Partial<OrderForm>, fault?: string]>([
  [{ productCode: '', operationNo: '' }, '请选择委外产品'],
  [{ operationNo: '' }, '请选择委外工序'],
  [{ processType: '', outsourceSupplierNo: '' }, '请选择加工类型'],
  [{ outsourceSupplierNo: '', outsourceNum: '' }, '请选择委外商'],
  [{ byPacket: true, outsourceNum: '' }, '请选择工序产出'],
  [{ outsourceNum: '' }, '请选择委外数量'],
  [{ outsourceNum: '0' }, '请选择委外数量'],
  [{ processType: '2', outsourceNum: '' }],
  [{}],
])('an order with %o: %s', (fields, fault) => {
  asTenant('B')
  expect(firstFailure(orderRules, { ...newOrder(), ...validOrder, ...fields })).toBe(fault)
})

// Both ends count: 1 to 31 December is 31 days, and 1 January makes it 32.
test('a range of dates may have 31 days', () => {
  expect(['2026-12-31', '2027-01-01'].map(end => isTooLong('2026-12-01', end))).toEqual([false, true])
})
