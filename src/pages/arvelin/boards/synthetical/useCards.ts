/*
 * Pairs the cards of the board with the service requests that fill them. The two cards that list
 * products go through `products`, which turns a reply into chart slices from one numeric field;
 * the others leave their loading to `cardFigures`, two of them with zeros to start from.
 */
import type { ApiResponse } from '@/api/request'
import { cardFigures } from '@/business/boards/cardFigures'
import type { PeriodQuery } from '@/business/boards/period'
import type { Slice } from '@/components/charts/chart'
import { useFigures } from '@/kit/reply'
import * as service from '../service'

type Ask = (query: PeriodQuery) => Promise<ApiResponse<service.SoldProduct[] | null>>

const products = (ask: Ask, field: 'num' | 'money') =>
  useFigures(
    async (query: PeriodQuery) => {
      // A reply without data gives an empty list, the same as the initial value, where `map` on
      // null would throw.
      const rows = (await ask(query)).data ?? []
      return { rows: rows.map(row => ({ name: row.productName, value: row[field] }) as Slice) }
    },
    { rows: [] as Slice[] },
  )

/** The figures of the board, in the order in which they are loaded. Each card can fail and be reloaded separately. */
export const useCards = () => ({
  stock: cardFigures(service.getCountInventory),
  sales: cardFigures(service.postSalesNum),
  money: products(service.postSalesMoney, 'money'),
  quantities: products(service.postSalesCount, 'num'),
  orders: cardFigures(service.getWorkOrderSchedule, { finishRate: 0, orderNum: 0, finishOrderNum: 0 }),
  salesOrders: cardFigures(service.getNoOrderSaleOrderSchedule, {
    finishRate: 0,
    productNum: 0,
    finishNum: 0,
  }),
  outsourced: cardFigures(service.getOutsourceWork),
})
