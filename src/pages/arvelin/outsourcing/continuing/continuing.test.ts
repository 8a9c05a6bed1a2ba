/*
 * Checks the rules and calculations for goods that are sent on to further vendors, and the request
 * body made from them. Lines are built from `emptyLine`, so a case names just the fields that
 * matter to it. The expected faults depend on the order of the rules, because `firstFailure`
 * reports one message.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import type { Counting } from '../outsourcingRules'
import { continueBody, continueRules } from './continuing'
import { emptyLine, fieldsAfterIssue, lineRules, withLossRate, type VendorDetailEntry } from './vendorLine'

const line = (fields: Partial<VendorDetailEntry> = {}): VendorDetailEntry => ({ ...emptyLine(), ...fields })

// Each loss case satisfies the rules before the one it breaks, in the order of the list. The
// figures mix numbers and strings on purpose: compared as text, "10" would not be greater than
// "9", and the fault would be missed.
test.each<[counting: Counting, fields: Partial<VendorDetailEntry>, fault?: string]>([
  ['plain', { sendNumApply: 10, outsourceNum: '9' }],
  ['plain', { sendNumApply: '9', outsourceNum: '10' }, '委外数量不可大于发料数量'],
  ['packets', { sendNumApply: 10, outsourceNum: '0' }, '请输入必填项且大于0'],
  ['loss', { sendNumApply: '' }, '请填写发料数量'],
  ['loss', { sendNumApply: '0' }, '发料数量必须大于0'],
  ['loss', { sendNumApply: 10 }, '请填写损耗率%'],
  ['loss', { sendNumApply: 10, lossRatio: 101 }, '损耗率%不可大于100'],
  ['loss', { sendNumApply: 10, lossRatio: 0, outsourceNum: '' }, '请填写预计收料数量'],
  ['loss', { sendNumApply: 10, lossRatio: 0 }, '预计收料数量必须大于0'],
  ['loss', { sendNumApply: '9', lossRatio: 0, outsourceNum: '10' }, '预计收料数不可大于发料数量'],
  ['loss', { sendNumApply: 10, lossRatio: 10, outsourceNum: 9 }],
])('a vendor line counted by %s with %o: %s', (counting, fields, fault) =>
  expect(firstFailure(lineRules[counting], line(fields))).toBe(fault),
)

test('the expected quantity is calculated from the issued one', () => {
  expect(fieldsAfterIssue(line({ sendNumApply: '100' }), 'plain', 5)).toEqual({ sendNumApply: 100, outsourceNum: 95 })
  // The quantity is first limited to 999999.999999. The line's own 10 % is then taken off, not the
  // 5 % of the process: 899999.9999991, kept to six decimals.
  expect(fieldsAfterIssue(line({ sendNumApply: '1234567', lossRatio: 10 }), 'loss', 5)).toEqual({
    sendNumApply: 999999.999999,
    lossRatio: 10,
    outsourceNum: 899999.999999,
  })
  // An empty quantity changes no field, so the expected quantity stays as it was.
  expect(fieldsAfterIssue(line({ sendNumApply: '' }), 'plain', 5)).toEqual({})
  const lines = [200, 0, ''].map(sendNumApply => line({ sendNumApply, outsourceNum: 7, lossRatio: 1 }))
  // 200 less 5 % is 190 and 0 stays 0, while the line without a quantity keeps its 7.
  expect(lines.map(entry => withLossRate(entry, 5, 'plain').outsourceNum)).toEqual([190, 0, 7])
  expect(lines.map(entry => withLossRate(entry, 5, 'loss').lossRatio)).toEqual([5, 5, 5])
})

const form = {
  operationName: '镀锌',
  operationNo: 'P30',
  outsourceMaterialName: '',
  outsourceMaterialCode: '',
  receiptDate: '2026-12-22',
  preparedByUserName: '林晓梅',
  preparedByUserId: 'u1',
  remark: '',
}

// The sum is compared as a decimal: 60 and "40" equal "100.00", and 0.1 + 0.2 equals 0.3, which it
// does not in floating point.
test.each([
  ['', [100], '100', '请选择委外工序'],
  ['镀锌', [], '100', '请填写委外明细'],
  ['镀锌', [60, '30'], '100', '委外明细的发料数量的总和需要等于可发料数量'],
  ['镀锌', [60, '40'], '100.00', undefined],
  ['镀锌', [0.1, 0.2], '0.3', undefined],
])('%s with lines of %o for %s: %s', (operationName, quantities, receivedNum, fault) => {
  const lines = quantities.map(sendNumApply => line({ sendNumApply }))
  expect(firstFailure(continueRules, { form: { ...form, operationName }, lines, receivedNum })).toBe(fault)
})

test('the receipt is sent together with the new issue, and the record is not changed, so that it can be sent again', () => {
  const record = {
    id: '7',
    outsourceWorkNo: 'WW7',
    processType: '2',
    receiveNum: 30,
    receivedNum: '70',
    operationNo: 'P10',
    productDetailList: [{ id: '7-1', receiveNumApply: 70 }],
  }
  // A deep copy, because a shallow one would share the nested product and so hide a change to it.
  const originalRecord = structuredClone(record)
  const body = continueBody(record, form, [line({ row_id: 'a', sendNumApply: 70 })])
  // The JSON round trip leaves what is really sent: `row_id` is undefined and drops out, as do
  // fields that the record lacks, such as `receiveOrderNo`.
  expect(JSON.parse(JSON.stringify(body))).toEqual({
    ...form,
    outsourceWorkNo: 'WW7',
    processType: '2',
    receivedNum: '70',
    outsourceWorkDetailList: [line({ sendNumApply: 70 })],
    outsourceReceiveVo: {
      ...form,
      outsourceWorkNo: 'WW7',
      processType: '2',
      receiveNum: 30,
      receivedNum: '70',
      outsourceNumCountApply: 30,
      outsourceWorkId: '7',
      receiveDetailList: [{ id: '7-1', receiveNumApply: 70, outsourceWorkProductDetailId: '7-1', dataSource: '1' }],
    },
  })
  expect(record).toEqual(originalRecord)
})
