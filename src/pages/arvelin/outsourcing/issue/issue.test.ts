/*
 * Checks the figures, rules and request body of an issue without a screen. `updateFigures` changes
 * the form it is given and returns a message if there is a fault, so its tests look at both. The
 * test of the body takes a record through `issueOf` and `issueBody`, once with a stored user and
 * once without, because the result depends on that user.
 */
import { afterEach, expect, test } from 'vitest'
import { storage } from '@/kit/storage'
import { firstFailure } from '@/utils/rules'
import type { Counting } from '../outsourcingRules'
import { batchFields, emptyIssue, issueBody, issueOf, issueRules, updateFigures, withoutBatch, type IssueForm } from './issue'

// The storage outlives a test, so a user left behind by a failed one would change the results of
// the next.
afterEach(() => storage.remove('userInfo'))

const issue = (fields: Partial<IssueForm> = {}): IssueForm => ({ ...emptyIssue(), ...fields })
/**
 * The figures agree with each other: 49 packets of 250 make 12250, and divided by 1000 that is the
 * available 12.25.
 */
const batch = { batchNo: 'P1', availableQuantity: 12.25, unitNum: 49, grammage: 250, shelfModelId: '7' }

// Typed packets set the quantity: 4 × 250 / 1000 = 1, written with two decimals for a stock of
// 12.25 and with six for 12. A typed quantity sets the packets: 3 × 1000 / 500 = 6. A new weight
// keeps the quantity and changes the packets: 12250 / 500 = 24.5. More than the batch holds, such
// as 12.26 or 50 packets, clears both figures and returns a message. Without a batch there is no
// stock, so even 1 is too much.
test.each<[typed: Partial<IssueForm>, field: 'sendNumApply' | 'unitNum' | 'grammage', after: Partial<IssueForm>, fault?: string]>(
  [
    [{ ...batchFields(batch), unitNum: '4' }, 'unitNum', { sendNumApply: '1.00', unitNum: '4' }],
    [{ ...batchFields({ ...batch, availableQuantity: 12 }), unitNum: '4' }, 'unitNum', { sendNumApply: '1.000000' }],
    [{ ...batchFields({ ...batch, grammage: 500 }), sendNumApply: '3' }, 'sendNumApply', { unitNum: '6.000000' }],
    [{ ...batchFields(batch), sendNumApply: '' }, 'sendNumApply', { sendNumApply: '', unitNum: '' }],
    [{ ...batchFields(batch), grammage: '500' }, 'grammage', { sendNumApply: 12.25, unitNum: '24.500000' }],
    [
      { ...batchFields(batch), sendNumApply: '12.26' },
      'sendNumApply',
      { sendNumApply: '', unitNum: '' },
      '申请发料数量不可超过库存！',
    ],
    [{ ...batchFields(batch), unitNum: '50' }, 'unitNum', { sendNumApply: '', unitNum: '' }, '申请小包数不可超过可用包数！'],
    [{ grammage: '250', sendNumApply: '1' }, 'sendNumApply', { sendNumApply: '' }, '申请发料数量不可超过库存！'],
    // Packets without a weight say nothing about the quantity.
    [{ grammage: '0.00', sendNumApply: '1', unitNum: '4' }, 'unitNum', { sendNumApply: '1', unitNum: '4' }],
  ],
)('in packets, %o typed as %s gives %o', (fields, field, expected, fault) => {
  const form = issue(fields)
  expect(updateFigures(form, field, 'packets')).toBe(fault)
  expect(form).toMatchObject(expected)
})

test('other issues have no packets, and with a loss rate the expected quantity is calculated', () => {
  // 200 is far above the stock of 12.25, yet it is accepted and the packets stay at 49, as only
  // issues in packets are compared here. With a loss rate of 10 %, 200 becomes 180.
  const [plain, loss] = [issue({ ...batchFields(batch), sendNumApply: '200' }), issue({ sendNumApply: '200', lossRatio: 10 })]
  expect(updateFigures(plain, 'sendNumApply', 'plain')).toBeUndefined()
  expect(plain).toMatchObject({ sendNumApply: '200', unitNum: 49, expectReceiveNum: '' })
  updateFigures(loss, 'sendNumApply', 'loss')
  expect(loss.expectReceiveNum).toBe(180)
})

// With `sendType` 2 a price and a supplier are required, and the loss rate is not, even if the
// order is counted by loss. A loss rate of 0 counts as filled in, but a weight of "0" does not.
test.each<[counting: Counting, fields: Partial<IssueForm>, fault?: string]>([
  ['packets', {}, '请填写申请发料数量'],
  ['packets', { sendNumApply: 3 }, '请填写申请小包数'],
  ['packets', { sendNumApply: 3, unitNum: 6, grammage: '0' }, '请填写克重'],
  ['packets', { sendNumApply: 3, unitNum: 6, grammage: 500 }],
  // Also for an order in packets, if the tenant does not weigh its goods.
  ['plain', { byPacket: 1 }, '请填写申请发料数量'],
  ['plain', { sendNumApply: 3 }],
  ['plain', { sendType: 2, sendNumApply: 3 }, '请填写单价'],
  ['loss', { sendType: 2, sendNumApply: 3, price: '2' }, '请填写供应商'],
  ['loss', { sendType: 2, sendNumApply: 3, price: '2', supplierNo: 'V-001' }],
  ['loss', { sendNumApply: 3 }, '请填写损耗率%'],
  ['loss', { sendNumApply: 3, lossRatio: 101 }, '损耗率%不可大于100'],
  ['loss', { sendNumApply: 3, lossRatio: 0 }, '请填写预计收料数量'],
  ['loss', { sendNumApply: 3, lossRatio: 0, expectReceiveNum: 3 }],
])('an issue counted by %s with %o: %s', (counting, fields, fault) => {
  // The rules are made for a form as well as a counting, so each case builds its own.
  const form = issue(fields)
  expect(firstFailure(issueRules(form, counting), form)).toBe(fault)
})

test('the service gets its own fields back, and the place under its own field names', () => {
  // `keptByServer` stands for fields that the form does not know and must return unchanged. Others
  // must not: `sendType` 2 is sent as 1, the null remark as an empty text, and `sendDetails` not
  // at all.
  const record = {
    workOrderId: '7',
    byPacket: 1,
    sendType: 2,
    remark: null,
    sendDetails: [],
    keptByServer: 'x',
    warehouseCode: 'W1',
  }
  const place = {
    factoryCode: 'F1',
    factoryName: '一厂',
    warehouseCode: 'W1',
    warehouseName: '原料仓',
    shelfAreaCode: 'A',
    shelfAreaName: 'A区',
    shelfCode: '',
    shelfName: '',
  }
  const form = { ...issueOf(record, 'packets'), place }
  // With this user `byPacket` is sent. Without one, further down, it is missing from the body.
  storage.set('userInfo', { tenantVO: { subIndustryItem: 'B' } })
  // The specification comes from the material, but its remark must not replace that of the issue.
  // 40 is the stock, sent as `aviableStorage`.
  const body = JSON.parse(JSON.stringify(issueBody(form, { itemSpec: 'L=2', remark: 'of the material' }, 40)))
  expect(body).toMatchObject({
    workOrderId: '7',
    keptByServer: 'x',
    itemSpec: 'L=2',
    remark: '',
    byPacket: 1,
    sendType: 1,
    saveType: '2',
    factoryCode: 'F1',
    warehouseCode: 'W1',
    warehouseAreaCode: 'A',
    warehouseSpaceCode: '',
    aviableStorage: 40,
    warehouseStr: '原料仓/A区/--',
    warehouseOptions: { factoryCode: 'F1', name: '原料仓/A区/', value: ['W1', 'A', ''] },
  })
  for (const field of ['sendDetails', 'place']) expect(body).not.toHaveProperty(field)

  storage.remove('userInfo')
  // Without a shelf area the text still names the warehouse, with dashes for the rest, but the
  // codes are left empty.
  const plainBody = issueBody({ ...form, place: { ...place, shelfAreaCode: '', shelfAreaName: '' } }, {}, 40)
  expect(plainBody).toMatchObject({ warehouseStr: '原料仓/--/--', warehouseOptions: {} })
  expect(plainBody).not.toHaveProperty('byPacket')
})

test('the quantities are cleared with their batch, but kept if they were typed without one', () => {
  expect(withoutBatch(issue(batchFields(batch)))).toMatchObject({ batchNo: '', sendNumApply: '', grammage: '', unitNum: '' })
  // No field is to be changed, so the typed 5 survives when the result is merged into the form.
  expect(withoutBatch(issue({ sendNumApply: '5' }))).toEqual({})
})
