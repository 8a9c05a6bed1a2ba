import { trackCall } from '@/kit/notices/loading'
import { ignoreReportedError } from '@/kit/reportedError'
import { useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { setTyped, isCalculated, setCalculated } from '@/utils/linkedFigures'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { Quantity, SalesOrderLine } from '../records'
import type { SalesUnit, ServicePrice, UnitService } from '../service'
import { changeQuantity } from './counting/changeQuantity'
import type { CountedField } from './counting/countedFields'
import type { Places } from './currency'
import { changeLine, isGift, type ChangedFigure } from './figures'
import { shotPriceOf } from './prices'
import { useUnitFacts } from './useUnitFacts'

/**
 * The sales unit of a line. When another unit is chosen, its content and its price are loaded. Values that the user has
 * entered before the answer arrives are kept.
 */
export function useSalesUnit(line: SalesOrderLine, edition: SalesEdition, units: UnitService, places: Places) {
  const { omProductmodel: itemCode } = line
  const { fields, fieldsFromPrice } = edition.counting
  /** The quantity field that the user entered last. */
  const lastEnteredField = (): CountedField => (isCalculated(line, 'mainQuantity') ? 'fzQuantity' : 'salesUnitQuantity')
  let enteredField = lastEnteredField()

  const unitFacts = useUnitFacts(line, units, changeFactor)
  const prices = useReply<ServicePrice, string>(
    async salesUnit => {
      if (!edition.hasUnitPrices) return {}
      const answer = await trackCall(units.queryMaxPriceInfo({ itemCode, salesUnit }), true).catch(ignoreReportedError)
      return answer?.data ?? {}
    },
    {},
    ({ maxCost, minCost }) => {
      Object.assign(line, { maxCost, minCost })
      updatePrice()
    },
  )

  /** Marks price and discount as calculated, so that they follow the price of the unit until the user enters one of them. */
  function markPriceAsCalculated() {
    setCalculated(line, fields.price)
    setCalculated(line, 'omDiscountrate')
  }
  function recount() {
    Object.assign(line, changeQuantity(line, enteredField, edition.counting, places))
    enteredField = lastEnteredField()
  }
  function changeFactor() {
    recount()
    updatePrice()
  }

  /** Updates the price of the line. A unit without a price of its own costs as much as the main units in it. */
  function updatePrice() {
    const [factor, perMainUnit] = [line.meteringCoefficient, line.omUnitprice].map(value => storedNumber(value) ?? 0)
    if (!factor || isGift(line)) return
    const change = (changedFigure: ChangedFigure, value?: Quantity | null) =>
      changeLine(line, changedFigure, value, fields, places)
    // An entered price stays. Once the content of the unit is known, the discount and the
    // price per main unit are calculated from it.
    if (!isCalculated(line, fields.price)) {
      const { omDiscountrate } = change('price', line[fields.price])
      Object.assign(line, { omDiscountrate }, storedNumber(line[fields.price]) && fieldsFromPrice?.(line))
    } else if (!isCalculated(line, 'omDiscountrate')) Object.assign(line, change('discount', line.omDiscountrate))
    // The form was reopened since the unit was chosen, so its price has to be loaded again.
    else if (prices.state === 'none') return void prices.ask(line.salesUnit!)
    else if (prices.state === 'answered') {
      const unitPrice = storedNumber(prices.data.salesUnitprice) || fields.round(factor * perMainUnit, places.price)
      Object.assign(line, change('price', unitPrice), unitPrice && edition.hasUnitPrices && { oldSalesUnitPrice: unitPrice })
    }
    Object.assign(line, shotPriceOf(line, edition, places))
  }

  return {
    choose(unit: SalesUnit) {
      if (isSameId(unit.unitCode, line.salesUnit)) return
      // These prices are those of the previous unit.
      if (edition.hasUnitPrices) Object.assign(line, { oldSalesUnitPrice: '', maxCost: '', minCost: '' })
      markPriceAsCalculated()
      unitFacts.choose(unit)
      recount()
      void prices.ask(unit.unitCode)
    },
    noteEnteredQuantity: (field: CountedField) => void (enteredField = field),
    recount,
    changeFactor,
    /** Updates the price when the line is no longer a gift. The price of its unit may have arrived meanwhile. */
    renewPrice: () => void ((prices.state !== 'none' || isCalculated(line, fields.price)) && updatePrice()),
    /** Notes that the user has entered a price or a discount, which is then kept. */
    keepEntered(figure: 'price' | 'discount') {
      markPriceAsCalculated()
      setTyped(line, figure === 'price' ? fields.price : 'omDiscountrate')
    },
    complete: unitFacts.complete,
  }
}
