import { trackCall } from '@/kit/notices/loading'
import { ignoreReportedError } from '@/kit/reportedError'
import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { Counted } from '../../lines/counting/counted'
import type { Places } from '../../lines/currency'
import { shotPriceFactor } from '../../lines/prices'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine, Warehouse } from '../records'
import { pickWarehouse, type WarehouseWays } from '../warehouses'
import { changeMeasure, wholeMeasures, type Measure } from './measures'
import { hasEnteredQuantity, propose, stockOf, noteEnteredQuantity } from './stock'

/** Data that all lines of a delivery share. It may change while a line is being edited. */
export interface LineWays extends WarehouseWays {
  edition: DeliveryEdition
  places: Places
  /** Decimal places of volumes and weights. */
  measurePlaces: number
  limits: DeliveryLimits
  withMoney?: boolean
}

/** State of an editable delivery line. Recalculates the line after each entry. */
export function useLineEntry(line: DeliveryLine, ways: LineWays) {
  const { service, counting, isMeasured, warehouseName = 'omDeliverstockName' } = ways.edition
  const applyChange = (change: Partial<DeliveryLine>) => void Object.assign(line, change)

  function count(counted: Counted) {
    applyChange(counting.count(line, counted, ways.places))
    if (isMeasured) applyChange(wholeMeasures(line, ways.measurePlaces))
  }

  async function deliverFrom({ sgCode, sgName }: Warehouse) {
    // The stock shown so far is that of the previous warehouse.
    applyChange({ omDeliverstock: sgCode, [warehouseName]: sgName, stockNum: undefined, deliverStockNum: undefined })
    const stockQuery = { omProductmodels: line.omProductmodel, omDeliverstock: sgCode, omOrder: line.omOrder || null }
    const answer = await trackCall(service.queryDeliverOrderStockNumByStorage(stockQuery), true).catch(ignoreReportedError)
    // The user may have chosen another warehouse meanwhile.
    if (!isSameId(line.omDeliverstock, sgCode)) return
    applyChange({ stockNum: answer ? (answer.data?.StockNum?.[0]?.value ?? 0) : null })
    applyChange({ deliverStockNum: stockOf(line) })
    if (!answer || hasEnteredQuantity(line)) return
    propose(line, ways.edition, ways.limits)
    count(counting.counted)
  }

  return {
    line,
    ways,
    names: counting.names,
    unit: { counts: () => noteEnteredQuantity(line) },
    count,
    /** Called after the user has entered how many main units are in the delivered unit. */
    changeFactor() {
      applyChange({ deliverStockNum: stockOf(line) })
      count('salesUnitQuantity')
    },
    async chooseWarehouse() {
      const warehouse = await pickWarehouse('发货仓库', line, ways, line.omDeliverstock)
      if (warehouse) void deliverFrom(warehouse)
    },
    warehouseName: () =>
      (line[warehouseName] as string) ||
      ways.warehouses.find(({ sgCode }) => isSameId(sgCode, line.omDeliverstock))?.sgName ||
      line.omDeliverstock,

    changePrice(changed: 'price' | 'taxPrice' | 'taxRate') {
      const enteredValue = changed === 'taxRate' ? line.omTaxrate : counting.figureOf(line, changed)
      applyChange(counting.change(line, changed, enteredValue, ways.places))
    },
    /** Calculates the unit price from an entered price per shot, which itself stays as entered. */
    changeShotPrice() {
      const factor = shotPriceFactor(line)
      if (!factor || isNull(line.eachIssuePrice)) return
      const eachIssuePrice = reserveDecimal(line.eachIssuePrice, ways.places.price)
      applyChange({ eachIssuePrice, ...counting.change(line, 'taxPrice', storedNumber(eachIssuePrice)! * factor, ways.places) })
    },
    changeMeasure: (measure: Measure) => applyChange(changeMeasure(line, measure, ways.measurePlaces)),
  }
}

export type LineEntry = ReturnType<typeof useLineEntry>
