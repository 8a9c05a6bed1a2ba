import { duringLoading } from '@/kit/notices/loading'
import { ignoreRefusal } from '@/kit/refused'
import { useReply } from '@/kit/reply'
import { storedNumber } from '@/utils/decimal'
import { give, isWorkedOut, workOut } from '@/utils/linkedFigures'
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
  const { fields, agreed } = edition.counting
  /** In which unit he has counted last. */
  const countedIn = (): Counted => (isWorkedOut(line, 'mainQuantity') ? 'fzQuantity' : 'salesUnitQuantity')
  let counted = countedIn()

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

  /** As long as nobody agrees on a price or a discount, the line costs what its unit does. */
  function openPrice() {
    workOut(line, fields.price)
    workOut(line, 'omDiscountrate')
  }
  function recount() {
    Object.assign(line, changeQuantity(line, counted, edition.counting, places))
    counted = countedIn()
  }
  function changeFactor() {
    recount()
    takePrice()
  }

  /** Without a price of its own, a unit costs as much as its main units. */
  function takePrice() {
    const [factor, perMainUnit] = [line.meteringCoefficient, line.omUnitprice].map(value => storedNumber(value) ?? 0)
    if (!factor || isGift(line)) return
    const change = (changed: Changed, value?: Quantity | null) => changeLine(line, changed, value, fields, places)
    // An agreed price stays. Only by now it gives a discount, and says what other units cost.
    if (!isWorkedOut(line, fields.price)) {
      const { omDiscountrate } = change('price', line[fields.price])
      Object.assign(line, { omDiscountrate }, storedNumber(line[fields.price]) && agreed?.(line))
    } else if (!isWorkedOut(line, 'omDiscountrate')) Object.assign(line, change('discount', line.omDiscountrate))
    // The line was taken over since the unit was chosen.
    else if (prices.state === 'none') return void prices.ask(line.salesUnit!)
    else if (prices.state === 'answered') {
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
      openPrice()
      facts.choose(unit)
      recount()
      void prices.ask(unit.unitCode)
    },
    /** He types a quantity in this unit. */
    counts: (now: Counted) => void (counted = now),
    recount,
    changeFactor,
    /** The line is no gift any more, and by now the price of the chosen unit may be known. */
    renewPrice: () => void ((prices.state !== 'none' || isWorkedOut(line, fields.price)) && takePrice()),
    /** He types a price or a discount. */
    agree(on: 'price' | 'discount') {
      openPrice()
      give(line, on === 'price' ? fields.price : 'omDiscountrate')
    },
    complete: facts.complete,
  }
}
