import { duringLoading } from '@/kit/notices/loading'
import { ignoreRefusal } from '@/kit/refused'
import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { Counted } from '../../lines/counting/counted'
import type { Places } from '../../lines/currency'
import { piecesOfShots } from '../../lines/prices'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine, Warehouse } from '../records'
import { pickWarehouse, type WarehouseWays } from '../warehouses'
import { changeMeasure, wholeMeasures, type Measure } from './measures'
import { isTyped, propose, stockOf, wasTyped } from './stock'

/** What the lines of a delivery have in common. It may change while somebody works on one. */
export interface LineWays extends WarehouseWays {
  edition: DeliveryEdition
  places: Places
  /** Those of volumes and weights. */
  measurePlaces: number
  limits: DeliveryLimits
  withMoney?: boolean
}

/** One line of a delivery as it is entered: what follows from each thing that the user says. */
export function useLineEntry(line: DeliveryLine, ways: LineWays) {
  const { service, counting, isMeasured, warehouseName = 'omDeliverstockName' } = ways.edition
  const take = (change: Partial<DeliveryLine>) => void Object.assign(line, change)

  function count(counted: Counted) {
    take(counting.count(line, counted, ways.places))
    if (isMeasured) take(wholeMeasures(line, ways.measurePlaces))
  }

  async function deliverFrom({ sgCode, sgName }: Warehouse) {
    // What is known of the stock was that of another warehouse.
    take({ omDeliverstock: sgCode, [warehouseName]: sgName, stockNum: undefined, deliverStockNum: undefined })
    const asked = { omProductmodels: line.omProductmodel, omDeliverstock: sgCode, omOrder: line.omOrder || null }
    const answer = await duringLoading(service.queryDeliverOrderStockNumByStorage(asked), true).catch(ignoreRefusal)
    // By now he may have chosen another one, or typed how much leaves.
    if (!isSameId(line.omDeliverstock, sgCode)) return
    take({ stockNum: answer ? (answer.data?.StockNum?.[0]?.value ?? 0) : null })
    take({ deliverStockNum: stockOf(line) })
    if (!answer || isTyped(line)) return
    propose(line, ways.edition, ways.limits)
    count(counting.counted)
  }

  return {
    line,
    ways,
    names: counting.names,
    unit: { counts: () => wasTyped(line) },
    count,
    /** What a unit of the delivery has in it was typed. */
    changeFactor() {
      take({ deliverStockNum: stockOf(line) })
      count('salesUnitQuantity')
    },
    async chooseWarehouse() {
      const chosen = await pickWarehouse('发货仓库', line, ways, line.omDeliverstock)
      if (chosen) void deliverFrom(chosen)
    },
    warehouseName: () =>
      (line[warehouseName] as string) ||
      ways.warehouses.find(({ sgCode }) => isSameId(sgCode, line.omDeliverstock))?.sgName ||
      line.omDeliverstock,

    changePrice(changed: 'price' | 'taxPrice' | 'taxRate') {
      const typed = changed === 'taxRate' ? line.omTaxrate : counting.figureOf(line, changed)
      take(counting.change(line, changed, typed, ways.places))
    },
    /** The price of a shot gives that of the whole, and keeps what was typed whatever becomes of that. */
    changeShotPrice() {
      const pieces = piecesOfShots(line)
      if (!pieces || isNull(line.eachIssuePrice)) return
      const eachIssuePrice = reserveDecimal(line.eachIssuePrice, ways.places.price)
      take({ eachIssuePrice, ...counting.change(line, 'taxPrice', storedNumber(eachIssuePrice)! * pieces, ways.places) })
    },
    changeMeasure: (measure: Measure) => take(changeMeasure(line, measure, ways.measurePlaces)),
  }
}

export type LineEntry = ReturnType<typeof useLineEntry>
