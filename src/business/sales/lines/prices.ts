import { isAlike } from '@/kit/typed'
import { reserveDecimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { CustomerPrice, Quantity, SalesOrderLine, ShotFacts } from '../records'
import { number } from './counting/counted'
import type { Places } from './currency'
import { changeLine, isGift, type Changed } from './figures'

type Line = SalesOrderLine

/** How many pieces a shot price is for, such as "36/2" in each of 25 shots. Nothing: the product has no such price. */
export function piecesOfShots({ productCategory, content, numShots }: ShotFacts): number | undefined {
  if (productCategory !== 'ZHYH' || isNull(content) || isNull(numShots)) return undefined
  return String(content)
    .split('/')
    .reduce((pieces, part) => pieces * number(part), number(numShots))
}

/** The price of a shot, once the line has another price. */
export function shotPriceOf(line: Line, { counting }: SalesEdition, places: Places): Partial<Line> {
  const pieces = piecesOfShots(line)
  if (!pieces || isNull(line.eachIssuePrice)) return {}
  return { eachIssuePrice: round(number(line[counting.fields.taxPrice]) / pieces, places.price) }
}

/** What follows when the user has changed a price, an amount, the discount or the tax rate of a line. */
export function changePrice(
  line: Line,
  changed: Changed,
  value: Quantity | null | undefined,
  edition: SalesEdition,
  places: Places,
): Partial<Line> {
  const { fields, agreed } = edition.counting
  const change = changeLine(line, changed, value, fields, places)
  const now = { ...line, ...change }
  const follows = { ...change, ...shotPriceOf(now, edition, places) }
  if (!agreed || changed === 'taxRate' || isGift(line)) return follows
  // As long as nobody knows what is in a unit, its price says neither a discount nor what other units cost.
  const isOpen = changed !== 'discount' && !number(line.meteringCoefficient)
  return { ...follows, ...(isOpen ? { omDiscountrate: 1 } : agreed(now)) }
}

/** A typed price of a shot gives that of the whole. */
export function changeShotPrice(line: Line, edition: SalesEdition, places: Places): Partial<Line> {
  const pieces = piecesOfShots(line)
  if (!pieces) return { eachIssuePrice: '' }
  if (isNull(line.eachIssuePrice)) return {}
  const eachIssuePrice = reserveDecimal(line.eachIssuePrice, places.price)
  const price = round(eachIssuePrice * pieces, places.price)
  return { ...changePrice(line, 'taxPrice', price, edition, places), eachIssuePrice }
}

/**
 * A gift costs nothing. Taken back, it costs again what it did: `paid` is the line as it was then. Of one that was stored as a gift
 * nobody knows that, and it keeps the price of nothing until it gets another one.
 */
export function turnGift(isOn: boolean, line: Line, edition: SalesEdition, places: Places, paid?: Line): Partial<Line> {
  const { counting, marksGiftsByText } = edition
  const { fields } = counting
  const turned = { omGiftTag: marksGiftsByText ? String(isOn) : isOn }
  const money = [fields.price, fields.taxPrice, fields.amount, fields.taxAmount, 'omTaxAmount'] as const
  if (isOn) return { ...turned, ...Object.fromEntries(money.map(name => [name, 0])) }
  if (!paid) return turned
  const change: Partial<Line> = { ...turned, ...Object.fromEntries(money.map(name => [name, paid[name]])) }
  const now = { ...line, ...change }
  // An agreed amount stays to the cent where nothing else has changed meanwhile.
  if (!isAlike(now.omPrice, paid.omPrice))
    return { ...change, ...changePrice(now, 'discount', now.omDiscountrate, edition, places) }
  if (!isAlike(now.omTaxrate, paid.omTaxrate))
    return { ...change, ...changePrice(now, 'taxRate', now.omTaxrate, edition, places) }
  if (isAlike(fields.quantity(now), fields.quantity(paid))) return change
  return { ...change, ...changeLine(now, 'quantity', '', fields, places) }
}

/** The customer may have several names for a product. Most editions know a number and a list price for each. */
export function takeCustomerName(line: Line, name: string, edition: SalesEdition, places: Places): Partial<Line> {
  const { namesHavePrices, fields } = edition.counting
  if (!namesHavePrices) return { omCustProductName: name }
  const named: CustomerPrice | undefined = line.omCustProductNameList?.find(({ value }) => value === name)
  const omPrice = number(named?.custProPrice) || number(named?.bidPrice)
  const omTaxPrice = fields.round(omPrice * (1 + number(line.omTaxrate) / 100), places.price)
  const omCustmaterialno = named?.itemNum ?? ''
  const change: Partial<Line> = { aliasName: name, omCustProductName: name, omCustmaterialno, omPrice, omTaxPrice }
  const now = { ...line, ...change }
  const priced = changePrice(now, 'discount', line.omDiscountrate, edition, places)
  return { ...change, ...priced, ...changeLine({ ...now, ...priced }, 'quantity', '', fields, places) }
}
