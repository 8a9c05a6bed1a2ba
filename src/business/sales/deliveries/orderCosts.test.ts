/*
 * Checks which costs `useOrderCosts` lets into a delivery when order lines bring them repeatedly,
 * and which ones leave with the customer.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { deliveryInHand } from './inHand'
import type { CostLine } from './records'
import { useOrderCosts } from './useOrderCosts'

const cost = (omCostItem: string, omCostAmount: CostLine['omCostAmount']): CostLine => ({
  omCostDate: '',
  omCostItem,
  omCostAmount,
  remark: '',
})

test('costs of orders come once, and go with the customer unless somebody has written in them', () => {
  const form = reactive(deliveryInHand({ custCode: 'KH-001' } as never))
  const newCosts = useOrderCosts(form)
  const take = (...came: CostLine[]) => form.costs.push(...newCosts(came))
  const items = () => form.costs.map(({ omCostItem }) => omCostItem)

  take(cost('运费', 260), cost('包装费', 30), cost('装卸费', 10))
  // From here on 运费 counts as the user's own. The 装卸费 removed next must not return when it is sent
  // again.
  form.costs[0].omCostAmount = 300
  form.costs.pop()
  form.costs.push(cost('保险', 5))
  // The service writes its quantities otherwise now and then.
  take(cost('运费', '260.000000'), cost('装卸费', 10), cost('报关费', 80))
  expect(items()).toEqual(['运费', '包装费', '保险', '报关费'])

  // The costs are read without waiting for a tick, so they have to be removed synchronously.
  form.head.custCode = 'KH-002'
  expect(items()).toEqual(['运费', '保险'])
  take(cost('包装费', 30))
  expect(items()).toEqual(['运费', '保险', '包装费'])
})
