import { expect, test } from 'vitest'
import { asUser } from '../../asUser'

test('where nobody chooses a place, all that waits has one', () => {
  const { ask, factory } = asUser('pelmora')
  const waiting = factory.receipts.receipts.filter(({ status }) => ['todo', 'partial'].includes(status))
  const lines = waiting.flatMap(({ id }) => ask<{ batchNoStockVOList: object[] }[]>('stock-in/get-stock-in-pending-work', { id }))
  for (const { batchNoStockVOList } of lines)
    expect(batchNoStockVOList).toMatchObject([{ stockInShelfVO: { warehouseName: expect.stringMatching('仓') } }])
})
