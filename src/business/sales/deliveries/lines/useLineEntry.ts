import { trackCall } from '@/kit/notices/loading'
import { ignoreReportedError } from '@/kit/reportedError'
import { reserveDecimal, storedNumber } from '@/utils/decimal'
import { isNull, isSameId } from '@/utils/tool'
import type { CountedField } from '../../lines/counting/countedFields'
import type { Places } from '../../lines/currency'
import { shotPriceFactor } from '../../lines/prices'
import type { DeliveryEdition } from '../edition'
import type { DeliveryLimits, DeliveryLine, Warehouse } from '../records'
import { pickWarehouse, type WarehouseContext } from '../warehouses'
import { changeMeasure, wholeMeasures, type Measure } from './measures'
import { hasEnteredQuantity, propose, stockOf, noteEnteredQuantity } from './stock'

/** Data that all lines of a delivery share. It may change while a line is being edited. */
export interface LineContext extends WarehouseContext {
  edition: DeliveryEdition
  places: Places
  /** Decimal places of volumes and weights. */
  measurePlaces: number
  limits: DeliveryLimits
  withMoney?: boolean
}

/** State of an editable delivery line. Recalculates the line after each entry. */
export function useLineEntry(line: DeliveryLine, context: LineContext) {
  const { service, counting, isMeasured, warehouseName = 'omDeliverstockName' } = context.edition
  const applyChange = (change: Partial<DeliveryLine>) => void Object.assign(line, change)

  function count(countedField: CountedField) {
    applyChange(counting.count(line, countedField, context.places))
    if (isMeasured) applyChange(wholeMeasures(line, context.measurePlaces))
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
    propose(line, context.edition, context.limits)
    count(counting.countedField)
  }

  return {
    line,
    context,
    names: counting.names,
    unit: { noteEnteredQuantity: () => noteEnteredQuantity(line) },
    count,
    /** Called after the user has entered how many main units are in the delivered unit. */
    changeFactor() {
      applyChange({ deliverStockNum: stockOf(line) })
      count('salesUnitQuantity')
    },
    async chooseWarehouse() {
      const warehouse = await pickWarehouse('发货仓库', line, context, line.omDeliverstock)
      if (warehouse) void deliverFrom(warehouse)
    },
    warehouseName: () =>
      (line[warehouseName] as string) ||
      context.warehouses.find(({ sgCode }) => isSameId(sgCode, line.omDeliverstock))?.sgName ||
      line.omDeliverstock,

    changePrice(changedFigure: 'price' | 'taxPrice' | 'taxRate') {
      const enteredValue = changedFigure === 'taxRate' ? line.omTaxrate : counting.figureOf(line, changedFigure)
      applyChange(counting.change(line, changedFigure, enteredValue, context.places))
    },
    /** Calculates the unit price from an entered price per shot, which itself stays as entered. */
    changeShotPrice() {
      const factor = shotPriceFactor(line)
      if (!factor || isNull(line.eachIssuePrice)) return
      const eachIssuePrice = reserveDecimal(line.eachIssuePrice, context.places.price)
      applyChange({
        eachIssuePrice,
        ...counting.change(line, 'taxPrice', storedNumber(eachIssuePrice)! * factor, context.places),
      })
    },
    changeMeasure: (measure: Measure) => applyChange(changeMeasure(line, measure, context.measurePlaces)),
  }
}

export type LineEntry = ReturnType<typeof useLineEntry>
