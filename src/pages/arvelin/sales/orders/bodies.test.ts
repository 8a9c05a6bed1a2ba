/*
 * Checks that the body of a stored order contains its product lines and empty approval fields in
 * each of three states.
 */
import { expect, test } from 'vitest'
import { newHead } from '@/business/sales/orders/head/newHead'
import { orderBody } from './bodies'

test('a stored order is sent with its lines in every state', () => {
  const line = { row_id: 'a', omProductmodel: 'M-1', omProductname: '支架', omQuantity: 2 }
  for (const omState of ['0', '1', '3']) {
    const order = { head: { ...newHead(), id: 'order-1', omState, omMerchandiser: 'user-1' }, lines: [line], files: [] }
    // Both flags are false, so this is a plain save without approval, and `row_id` must not be
    // sent.
    expect(orderBody(order, false, false)).toMatchObject({
      id: 'order-1',
      operationCode: 'updateorder',
      omMerchandiser: 'user-1',
      requiredApproval: 'false',
      processId: '',
      omProductInfoList: [{ omProductmodel: 'M-1', row_id: undefined }],
    })
  }
})
