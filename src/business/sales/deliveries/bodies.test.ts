/*
 * Checks the request body that deliveryBody builds from form data for the different editions,
 * origins of lines and drafts. The form data comes from a stored delivery with an outdated total
 * and fields that exist only in the form, so the tests show both what is added and what is
 * dropped. A table covers the fields that vary by edition, and a separate test covers the approval
 * template.
 */
import { expect, test } from 'vitest'
import { deliveryBody } from './bodies'
import { classicDeliveries } from '../editions/classic'
import { lumbriskDeliveries, lumbriskOrderDeliveries } from '../editions/lumbrisk'
import { vantrelDeliveries } from '../editions/vantrel'
import { deliveryFormData } from './deliveryFormData'
import type { LineOrigin } from './records'

/**
 * Used for both lines of the delivery, so the totals are twice these quantities: 2 × 24 = 48 and 2
 * × 2 = 4.
 */
const line = { omProductmodel: 'M-1', omProductname: '支架', omDeliverquantity: 24, deliverUnitQuantity: 2 }
/** A stored delivery that still contains its old total. */
const formData = (deliverOrderType: LineOrigin) =>
  deliveryFormData({
    ...deliveryFormData({ id: 'd7' } as never).head,
    id: 'd7',
    omDeliverorder: 'FH7',
    deliverOrderType,
    omCustContractAddr: '星龙街 1 号',
    examineFlag: '',
    deliverProductList: [
      { ...line, omProductinfoid: '71', omTaxDeliverAmount: 0.1, omDeliverstockOption: [{ sgCode: 'S1', sgName: '成品库' }] },
      { ...line, omProductinfoid: '72', omTaxDeliverAmount: '0.200000', omDeliverAmount: null },
    ],
    omDeliverCostsList: [{ omCostDate: '', omCostItem: '运费', omCostAmount: 80, remark: '' }],
    omDeliverEnclosureList: [{ omEnclosurename: '装箱单.pdf', omEnclosuretext: '1.pdf' } as never],
    ...({ omTaxDeliverAmount: 999 } as object),
  })
const approval = { processId: 'flow', processName: '单据审批', submitRemark: '急单', ccUserList: ['hanxue'] }
/**
 * The taxed amounts 0.1 and '0.200000' have to give exactly 0.3, although adding them as plain
 * numbers gives 0.30000000000000004. omDeliverAmount is missing in one line and null in the other,
 * which counts as 0.
 */
const totals = { deliverUnitQuantityTotal: 4, omDeliverquantity: 48, omDeliverAmount: 0, omTaxDeliverAmount: 0.3 }

// An expected object lists each varying field that may be present. For vantrel from orders, for
// example, a total or operationCode in the body would fail the case.
test.each([
  [
    'a draft of vantrel',
    vantrelDeliveries,
    'order',
    true,
    { dimensionType: 'order', operationCode: 'draft', omTaxDeliverAmount: 0.3 },
  ],
  ['vantrel from orders', vantrelDeliveries, 'order', false, { dimensionType: 'order' }],
  ['vantrel by customer', vantrelDeliveries, 'customer', false, { dimensionType: 'customer', omTaxDeliverAmount: 0.3 }],
  ['a draft of lumbrisk', lumbriskDeliveries, 'customer', true, { ...totals, operationCode: 'draft' }],
  ['lumbrisk by customer', lumbriskDeliveries, 'customer', false, { ...totals, operationCode: 'confirm' }],
  ['lumbrisk from orders', lumbriskOrderDeliveries, 'order', false, totals],
  ['quondel and bremoth', classicDeliveries, 'order', false, {}],
] as const)('%s: which fields are sent besides head and lines', (_, edition, origin, isDraft, expected) => {
  // JSON drops undefined fields, as a request does.
  const body = JSON.parse(JSON.stringify(deliveryBody(formData(origin), edition, { origin, isDraft })))
  // requiredApproval is included although no row expects it: without an approval choice it is
  // undefined and must be gone from the JSON.
  const varied = ['dimensionType', 'operationCode', 'requiredApproval', ...Object.keys(totals)]
  // Only names present in the body are picked, so an unexpected field fails as well as a missing
  // one. The old total 999 would show up here if it were sent.
  expect(Object.fromEntries(varied.filter(name => name in body).map(name => [name, body[name]]))).toEqual(expected)
  expect(body).toMatchObject({
    id: 'd7',
    omDeliverorder: 'FH7',
    omCustContractAddr: '星龙街 1 号',
    examineFlag: '',
    omDeliverProductInfoList: [{ omProductinfoid: '71' }, { omProductinfoid: '72' }],
    omDeliverEnclosureList: [{ omEnclosuretext: '1.pdf' }],
    omDeliverCostsList: [{ omCostItem: '运费', omCostAmount: 80 }],
  })
  // These names belong to the form or to the stored delivery. The lines are sent as
  // omDeliverProductInfoList, and their stock options and row ids stay behind.
  expect(JSON.stringify(body)).not.toMatch(/row_id|omDeliverstockOption|deliverProductList/)
})

test('the chosen approval template is sent with all its fields', () => {
  const sending = { origin: 'order', isDraft: false } as const
  // deliveryBody clears processId and ccUserList before it spreads the approval, so the chosen
  // values must win over the cleared ones. requiredApproval is the string 'true', not a boolean.
  expect(deliveryBody(formData('order'), lumbriskOrderDeliveries, sending, approval)).toMatchObject({
    ...approval,
    requiredApproval: 'true',
  })
})
