import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { deliveryInHand } from './deliveryInHand'
import type { CostLine } from './records'
import { useOrderTerms } from './useOrderTerms'

const cost = (omCostItem: string, omCostAmount: CostLine['omCostAmount']): CostLine => ({
  omCostDate: '',
  omCostItem,
  omCostAmount,
  remark: '',
})

test('costs of orders come once, and go with the customer unless somebody has written in them', () => {
  const form = reactive(deliveryInHand({ custCode: 'KH-001' } as never))
  const newTerms = useOrderTerms(form)
  const take = (...came: CostLine[]) => form.costs.push(...newTerms({ omDeliverCostsList: came }).costs)
  const items = () => form.costs.map(({ omCostItem }) => omCostItem)

  take(cost('运费', 260), cost('包装费', 30), cost('装卸费', 10))
  form.costs[0].omCostAmount = 300
  form.costs.pop()
  form.costs.push(cost('保险', 5))
  // The service writes its quantities otherwise now and then, and a time into each record.
  take(cost('运费', '260.000000'), { ...cost('装卸费', 10), asked: '09:30' } as CostLine, cost('报关费', 80))
  expect(items()).toEqual(['运费', '包装费', '保险', '报关费'])

  form.head.custCode = 'KH-002'
  expect(items()).toEqual(['运费', '保险'])
  take(cost('包装费', 30))
  expect(items()).toEqual(['运费', '保险', '包装费'])
})

test('goods travel as their order says, unless the user has said it himself', () => {
  const form = reactive(deliveryInHand({ custCode: 'KH-001' } as never))
  const newTerms = useOrderTerms(form)
  const order = (omTransType?: string) => (form.head.omTransType = newTerms({ omTransType }).omTransType)
  const turnTo = (custCode: string) => {
    form.head.custCode = custCode
    return form.head.omTransType
  }

  expect([order('SEA'), order(), order('AIR')]).toEqual(['SEA', 'SEA', 'AIR'])
  expect([turnTo('KH-002'), order('SEA')]).toEqual(['', 'SEA'])
  form.head.omTransType = 'TRUCK'
  expect([order('AIR'), turnTo('KH-001'), order('TRUCK'), turnTo('KH-002')]).toEqual(Array(4).fill('TRUCK'))

  const stored = reactive(deliveryInHand({ id: '7', custCode: 'KH-001', omTransType: 3 } as never))
  useOrderTerms(stored)({ omTransType: '3' })
  stored.head.custCode = 'KH-002'
  expect(stored.head.omTransType).toBe('')
})
