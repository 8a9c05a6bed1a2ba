import type { ShortageRow } from '@/business/sales/records'
import type { Factory, Trade, UserCall } from '../../factory'
import type { Person } from '../../people'
import { pageOf } from '../../records'
import type { KeptOrder } from '../../sales'
import { sumOf } from '../../warehouse/quantities'
import { isPassed } from './deliveries/orderedLines'
import { stockOf } from './products'

interface ShortageQuestion {
  /** "0" by product, "1" by order. */
  queryType: string
  /** All that is missing of one; without it, what is missing at all. */
  omProductmodel?: string
  omOrder?: string
  keyWord?: string
  custCode?: string
  orderStartTime?: string
  orderEndTime?: string
  pageNo: number
  pageSize: number
}

/** What customers still wait for: of orders that were passed, and of those in production. */
function openLines(factory: Factory, user: Person, { custCode, orderStartTime: first, orderEndTime: last }: ShortageQuestion) {
  const rowsOf = (order: KeptOrder) =>
    order.omProductInfoList.map((line): ShortageRow => {
      const [quantity, shipped] = [Number(line.omQuantity), Number(line.omStockout ?? 0)]
      return {
        id: line.omProductinfoid,
        omOrder: order.omOrder,
        omProductmodel: line.omProductmodel,
        omProductname: line.omProductname,
        custName: order.custName,
        omOrderdate: order.omOrderdate,
        omContracttime: order.omContracttime,
        omUnit: line.unitName,
        quantity,
        omStockoutAll: shipped,
        unShipStock: sumOf([quantity, -shipped], part => part),
        stockQuantity: stockOf(factory, line.omProductmodel).inventoryQuantity || null,
        createdBy: order.createdBy,
        omMerchandiser: order.omMerchandisercn,
      }
    })
  return factory.sales
    .ordersOf(user)
    .filter(
      order =>
        isPassed(order) &&
        (!custCode || order.custCode === custCode) &&
        (!first || order.omOrderdate >= first) &&
        (!last || order.omOrderdate <= last),
    )
    .flatMap(order => rowsOf(order).filter(({ unShipStock }) => Number(unShipStock) > 0))
}

/** Rows of one order or of one product as one. Pieces and kilograms make no sum. */
function together(rows: ShortageRow[], shared: (keyof ShortageRow)[]): ShortageRow {
  const [first] = rows
  const sum = (field: 'quantity' | 'omStockoutAll' | 'unShipStock') =>
    rows.every(({ omUnit }) => omUnit === first.omUnit) ? sumOf(rows, row => row[field]) : null
  return {
    ...Object.fromEntries(shared.map(field => [field, first[field]])),
    quantity: sum('quantity'),
    omStockoutAll: sum('omStockoutAll'),
    unShipStock: sum('unShipStock'),
  }
}

export const shortages: Trade = factory => ({
  'Order/queryShortageAnalysis': (asked: ShortageQuestion, { user }: UserCall) => {
    const { queryType, keyWord = '' } = asked
    const found = openLines(factory, user, asked).filter(
      row =>
        (!asked.omOrder || row.omOrder === asked.omOrder) &&
        (!asked.omProductmodel || row.omProductmodel === asked.omProductmodel) &&
        [row.omOrder, row.omProductmodel, row.omProductname, row.custName].some(text => text!.includes(keyWord)),
    )
    if (asked.omOrder || asked.omProductmodel) return pageOf(found, asked)
    const byOrder = String(queryType) === '1'
    const keyOf = ({ omOrder, omProductmodel }: ShortageRow) => (byOrder ? omOrder : omProductmodel)
    const keys = [...new Set(found.map(keyOf))]
    const shared: (keyof ShortageRow)[] = byOrder
      ? ['id', 'omOrder', 'custName', 'omOrderdate', 'omContracttime', 'createdBy', 'omMerchandiser']
      : ['id', 'omProductmodel', 'omProductname', 'omUnit', 'stockQuantity']
    return pageOf(
      keys.map(key =>
        together(
          found.filter(row => keyOf(row) === key),
          shared,
        ),
      ),
      asked,
    )
  },
})
