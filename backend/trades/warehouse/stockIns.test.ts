/*
 * Guards the default places of pelmora by reading the pending work of its open receipts through
 * the same request that users send.
 */
import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('in pelmora, where users choose no place, all open lines have one', () => {
  const { ask, factory } = asUser('pelmora')
  const openReceipts = factory.receipts.receipts.filter(({ status }) => ['todo', 'partial'].includes(status))
  const lines = openReceipts.flatMap(({ id }) =>
    ask<{ batchNoStockVOList: object[] }[]>('stock-in/get-stock-in-pending-work', { id }),
  )
  // toMatchObject compares the length of arrays too, so each line must have exactly one batch, in
  // a warehouse whose name contains 仓.
  for (const { batchNoStockVOList } of lines)
    expect(batchNoStockVOList).toMatchObject([{ stockInShelfVO: { warehouseName: expect.stringMatching('仓') } }])
})
