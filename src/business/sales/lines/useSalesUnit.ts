import { duringLoading } from '@/kit/notices/loading'
import { ignoreRefusal } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { isSameId } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { Quantity, SalesOrderLine } from '../records'
import type { SalesUnit, ServicePrice, UnitService } from '../service'
import { changeQuantity } from './counting/changeQuantity'
import type { Counted } from './counting/counted'
import type { Places } from './currency'
import { changeLine, isGift, type Changed } from './figures'
import { shotPriceOf } from './prices'
import { useUnitFacts } from './useUnitFacts'

/**
 * The unit in which a line is sold. How many main units it has, and what it costs, is asked each time another one is chosen. Whatever
 * the user has typed by the time of the answer stays.
 */
export function useSalesUnit(line: SalesOrderLine, edition: SalesEdition, units: UnitService, places: Places) {
  const { omProductmodel: itemCode } = line
  /** In which unit he has counted last, and what he has agreed on since he has chosen the unit. */
  let counted: Counted = 'salesUnitQuantity'
  let agreed: 'price' | 'discount' | undefined

  const facts = useUnitFacts(line, units, changeFactor)
  const prices = useReply<ServicePrice, string>(
    async salesUnit => {
      if (!edition.hasUnitPrices) return {}
      const answer = await duringLoading(units.queryMaxPriceInfo({ itemCode, salesUnit }), true).catch(ignoreRefusal)
      return answer?.data ?? {}
    },
    {},
    ({ maxCost, minCost }) => {
      Object.assign(line, { maxCost, minCost })
      takePrice()
    },
  )

  const recount = () => void Object.assign(line, changeQuantity(line, counted, edition.counting, places))
  function changeFactor() {
    recount()
    takePrice()
  }

  /** Without a price of its own, a unit costs as much as its main units. */
  function takePrice() {
    const { fields } = edition.counting
    const [factor, perMainUnit] = [line.meteringCoefficient, line.omUnitprice].map(value => storedNumber(value) ?? 0)
    if (!factor || isGift(line)) return
    const change = (changed: Changed, value?: Quantity | null) => changeLine(line, changed, value, fields, places)
    if (agreed === 'discount') Object.assign(line, change('discount', line.omDiscountrate))
    // Only the discount of the price that stands there was not known yet.
    else if (agreed || prices.state !== 'answered') line.omDiscountrate = change('price', line[fields.price]).omDiscountrate
    else {
      const asked = storedNumber(prices.data.salesUnitprice) || fields.round(factor * perMainUnit, places.price)
      Object.assign(line, change('price', asked), asked && edition.hasUnitPrices && { oldSalesUnitPrice: asked })
    }
    Object.assign(line, shotPriceOf(line, edition, places))
  }

  return {
    choose(unit: SalesUnit) {
      if (isSameId(unit.unitCode, line.salesUnit)) return
      // What was known of the price was that of another unit.
      if (edition.hasUnitPrices) Object.assign(line, { oldSalesUnitPrice: '', maxCost: '', minCost: '' })
      counted = 'salesUnitQuantity'
      agreed = undefined
      facts.choose(unit)
      recount()
      void prices.ask(unit.unitCode)
    },
    /** He types a quantity in this unit. */
    counts: (now: Counted) => void (counted = now),
    recount,
    changeFactor,
    /** The line is no gift any more, and by now the price of the chosen unit may be known. */
    renewPrice: () => void (prices.state !== 'none' && takePrice()),
    /** He types a price or a discount. */
    agree: (on: 'price' | 'discount') => void (agreed = on),
    complete: facts.complete,
  }
}
