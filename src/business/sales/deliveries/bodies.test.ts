import { expect, test } from 'vitest'
import { deliveryBody } from './bodies'
import { classicDeliveries } from '../editions/classic'
import { lumbriskDeliveries, lumbriskOrderDeliveries } from '../editions/lumbrisk'
import { vantrelDeliveries } from '../editions/vantrel'
import { deliveryInHand } from './deliveryInHand'
import type { DeliveredFrom } from './records'

const line = { omProductmodel: 'M-1', omProductname: '支架', omDeliverquantity: 24, deliverUnitQuantity: 2 }
/** A stored one, with what it came to before it was changed. */
const written = (deliverOrderType: DeliveredFrom) =>
  deliveryInHand({
    ...deliveryInHand({ id: 'd7' } as never).head,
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
const way = { processId: 'flow', processName: '单据审批', submitRemark: '急单', ccUserList: ['hanxue'] }
const totals = { deliverUnitQuantityTotal: 4, omDeliverquantity: 48, omDeliverAmount: 0, omTaxDeliverAmount: 0.3 }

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
] as const)('%s: what goes along with head and lines', (_, edition, from, saves, expected) => {
  // As it leaves the phone.
  const body = JSON.parse(JSON.stringify(deliveryBody(written(from), edition, { from, saves })))
  const varied = ['dimensionType', 'operationCode', 'requiredApproval', ...Object.keys(totals)]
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
  expect(JSON.stringify(body)).not.toMatch(/row_id|omDeliverstockOption|deliverProductList/)
})

test('the way of an approval goes along as a whole', () => {
  const sending = { from: 'order', saves: false } as const
  expect(deliveryBody(written('order'), lumbriskOrderDeliveries, sending, way)).toMatchObject({
    ...way,
    requiredApproval: 'true',
  })
})
