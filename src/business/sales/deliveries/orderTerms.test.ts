/*
 * Exercises `useOrderTerms` without a page: orders bring costs and a shipping method, and these
 * leave again with the last line that brought them, unless the user has made them their own.
 * `write` imitates the page on a reactive form, so the tests can change lines, costs and customer
 * and read the result at once.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { deliveryFormData } from './deliveryFormData'
import type { CostLine, DeliverableLines } from './records'
import { useOrderTerms } from './useOrderTerms'

const cost = (omCostItem: string, omCostAmount: CostLine['omCostAmount']): CostLine => ({
  omCostDate: '',
  omCostItem,
  omCostAmount,
  remark: '',
})
const lineOf = (omProductinfoid: string) => ({ omProductinfoid, omProductmodel: 'M-1', omProductname: '支架' })

function write(stored = {}) {
  const form = reactive(deliveryFormData({ custCode: 'KH-001', ...stored } as never))
  const newTerms = useOrderTerms(form)
  return {
    form,
    newTerms,
    /** Adds order lines, as the page does. */
    choose(ids: string[], { costs: sentCosts = [], transType }: { costs?: CostLine[]; transType?: string } = {}) {
      // The terms are worked out before the lines are added, so `newTerms` sees the form without
      // the new ids.
      const { costs, omTransType } = newTerms({ omDeliverCostsList: sentCosts, omTransType: transType } as DeliverableLines, ids)
      form.head.omTransType = omTransType
      form.costs.push(...costs)
      form.lines.push(...ids.map(lineOf))
      return omTransType
    },
    takeOut: (...ids: string[]) => void (form.lines = form.lines.filter(line => !ids.includes(line.omProductinfoid!))),
    items: () => form.costs.map(({ omCostItem }) => omCostItem),
  }
}

test('costs of orders are added once, and removed with their lines unless the user has changed them', () => {
  const { form, choose, takeOut, items } = write()
  choose(['1'], { costs: [cost('运费', 260), cost('包装费', 30), cost('装卸费', 10)] })
  form.costs[0].omCostAmount = 300
  form.costs.pop()
  form.costs.push(cost('保险', 5))
  // The service may format amounts differently, and add a timestamp to each record.
  const repeatedCosts = [cost('运费', '260.000000'), { ...cost('装卸费', 10), asked: '09:30' } as CostLine, cost('报关费', 80)]
  choose(['2'], { costs: repeatedCosts })
  expect(items()).toEqual(['运费', '包装费', '保险', '报关费'])

  takeOut('1', '2')
  expect(items()).toEqual(['运费', '保险'])
  choose(['1'], { costs: [cost('包装费', 30)] })
  expect(items()).toEqual(['运费', '保险', '包装费'])
})

test('an order that was removed again leaves no costs for another one', () => {
  const { form, newTerms, choose, takeOut, items } = write()
  const freight = { costs: [cost('运费', 260)], transType: 'SEA' }
  choose(['11'], freight)
  takeOut('11')
  choose(['21'])
  expect(form).toMatchObject({ costs: [], head: { omTransType: '' } })

  choose(['11'], freight)
  choose(['12'], freight)
  // After a sleep, the phone loads the data of all lines again.
  newTerms({ omDeliverCostsList: freight.costs }, ['21', '11', '12'])
  takeOut('11')
  expect(items()).toEqual(['运费'])
  takeOut('12')
  expect(items()).toEqual([])
})

test('a cost that the user has changed or removed is not added again with its line', () => {
  const { form, choose, takeOut } = write()
  const freight = () => ({ costs: [cost('运费', 260), cost('包装费', 30)] })
  choose(['11'], freight())
  form.costs[0].omCostAmount = 300
  form.costs.pop()
  // Neither another line with the same costs nor the return of the first one brings back the 260
  // or 包装费.
  for (const id of ['12', '11']) {
    takeOut('11', '12')
    choose([id], freight())
    expect(form.costs).toMatchObject([{ omCostItem: '运费', omCostAmount: 300 }])
  }
  // The user enters the original amount again. The cost still counts as their own.
  form.costs[0].omCostAmount = 260
  choose(['21'])
  takeOut('21')
  expect(form.costs).toMatchObject([{ omCostAmount: 260 }])

  takeOut('11')
  // With another customer the removal is forgotten: 包装费 comes in again, while the user's own 运费
  // stays.
  form.head.custCode = 'KH-002'
  choose(['31'], { costs: [cost('包装费', 30)] })
  expect(form.costs).toMatchObject([{ omCostItem: '运费' }, { omCostItem: '包装费' }])
})

test('the shipping method is that of the order, unless the user has chosen one', () => {
  const { form, choose, takeOut } = write()
  const order = (transType?: string) => choose(['1'], { transType })
  const clear = () => {
    takeOut('1')
    return form.head.omTransType
  }

  // The calls run from left to right: an order without a method leaves SEA, and a later one with
  // AIR replaces it.
  expect([order('SEA'), order(), order('AIR')]).toEqual(['SEA', 'SEA', 'AIR'])
  expect([clear(), order('SEA')]).toEqual(['', 'SEA'])
  form.head.omTransType = 'TRUCK'
  // Once entered by the user, TRUCK stays even if an order names the same method and its line is
  // then removed.
  expect([order('AIR'), clear(), order('TRUCK'), clear()]).toEqual(Array(4).fill('TRUCK'))

  // The stored 3 and the '3' of the order count as equal, so the method belongs to the line and is
  // cleared with it.
  const stored = write({ id: '7', omTransType: 3, deliverProductList: [lineOf('1')] })
  stored.newTerms({ omTransType: '3' }, ['1'])
  stored.takeOut('1')
  expect(stored.form.head.omTransType).toBe('')
})
