/*
 * Checks which fault of a rejection is reported first, and how its quantities are converted for
 * the service. Both tests build small documents from two sample lines, one without a quantity and
 * one with 0.
 */
import { expect, test } from 'vitest'
import type { RejectionDocument, RejectionLine } from '../records'
import { rejectionBody, rejectionFault } from './rejection'

const document = (lines: RejectionLine[], preparedByUserId = 'u1'): RejectionDocument => ({
  outsourceRejection: { id: 1, preparedByUserId },
  rejectionDetailList: lines,
})
const steel = { outsourceMaterialName: '钢板', rejectionNum: '' }
/**
 * The number 0 is a quantity that was entered, unlike the empty text above. A check for falsy
 * values would confuse the two.
 */
const bolt = { outsourceMaterialName: '螺栓', rejectionNum: 0 }

// In the second row two lines lack a quantity, and the message names the first of them, 钢板. A
// rejection without lines has no fault.
test.each<[lines: RejectionLine[], preparer: string, fault?: string]>([
  [[bolt], '', '请选择制单人!'],
  [[bolt, steel, { ...steel, outsourceMaterialName: '轴承' }], 'u1', '物料:钢板 拒收数量不可为空'],
  // A quantity of 0 is valid: nothing is rejected.
  [[bolt], 'u1'],
  [[], 'u1'],
])('a rejection of %o by "%s": %s', (lines, preparer, fault) => {
  expect(rejectionFault(document(lines, preparer))?.text).toBe(fault)
})

test('typed quantities are sent as numbers', () => {
  const { rejectionDetailList } = rejectionBody(document([bolt, { ...steel, rejectionNum: '2.50' }]), true)
  expect(rejectionDetailList.map(({ rejectionNum }) => rejectionNum)).toEqual([0, 2.5])
})
