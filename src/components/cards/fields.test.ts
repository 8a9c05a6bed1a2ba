/*
 * Checks that the label decides about padding zeros: 汇率 turns 1.000000 into 1, while 物料编码 keeps
 * 10.0100. The amount 642.00 stays unchanged.
 */
import { expect, test } from 'vitest'
import { textUnderLabel } from './fields'

test.each([
  ['订单剩余数量：', '80.000000', '80'],
  ['采购数量（主）', '12.500000', '12.5'],
  ['退货数量(件):', '12.000000', '12'],
  ['已出库数量/申请出库数量', '4.0000/10.0000', '4/10'],
  ['采购金额', '642.00', '642.00'],
  ['汇率', '1.000000', '1'],
  ['物料编码', '10.0100', '10.0100'],
  ['规格型号：', '2.5000', '2.5000'],
])('%s %s reads %s', (label, value, text) => expect(textUnderLabel(label, value)).toBe(text))
