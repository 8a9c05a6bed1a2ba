/*
 * Lists the lines of the first orders in state '4', sorted by order number, in one flat array.
 * Positions count in tens (10, 20, 30). `omQuantity` stays in the line's own unit, and
 * `packageAmount` tells how many main units that unit holds.
 */
import { firstOrders } from './firstOrders'
import { factorOf, productOf } from './products'

/** Lines of the orders in production, for which other trades buy or produce. */
export const createSalesLines = () =>
  firstOrders
    .filter(({ omState }) => omState === '4')
    .sort((one, other) => one.omOrder.localeCompare(other.omOrder))
    .flatMap(({ omOrder, lines }) =>
      lines.map(({ code, quantity, unitCode }, at) => ({
        omOrder,
        omProductindex: String((at + 1) * 10),
        omQuantity: quantity,
        packageAmount: unitCode ? factorOf(productOf(code)!, unitCode)! : 1,
        saleMethod: unitCode ? 'byLargePackage' : 'byPiece',
        omProductmodel: code,
        omProductname: productOf(code)!.modelName,
      })),
    )

export type SalesLine = ReturnType<typeof createSalesLines>[number]
