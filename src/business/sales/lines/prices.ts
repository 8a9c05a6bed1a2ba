import { isAlike } from '@/kit/mergeForm'
import { reserveDecimal } from '@/utils/decimal'
import { round } from '@/utils/round'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { CustomerPrice, Quantity, SalesOrderLine, ShotFacts } from '../records'
import { number } from './counting/countedFields'
import type { Places } from './currency'
import { changeLine, isGift, type ChangedFigure } from './figures'

type Line = SalesOrderLine

/**
 * Factor from the price per shot to the price of the product: 36 × 2 × 25 for the content "36/2" and 25 shots.
 * Undefined if the product has no price per shot.
 */
export function shotPriceFactor({ productCategory, content, numShots }: ShotFacts): number | undefined {
  if (productCategory !== 'ZHYH' || isNull(content) || isNull(numShots)) return undefined
  return String(content)
    .split('/')
    .reduce((factor, part) => factor * number(part), number(numShots))
}

/** Recalculates the price per shot after a change of the unit price. */
export function shotPriceOf(line: Line, { counting }: SalesEdition, places: Places): Partial<Line> {
  const factor = shotPriceFactor(line)
  if (!factor || isNull(line.eachIssuePrice)) return {}
  return { eachIssuePrice: round(number(line[counting.fields.taxPrice]) / factor, places.price) }
}

/** Recalculates a line after the user has changed a price, an amount, the discount or the tax rate. */
export function changePrice(
  line: Line,
  changedFigure: ChangedFigure,
  value: Quantity | null | undefined,
  edition: SalesEdition,
  places: Places,
): Partial<Line> {
  const { fields, fieldsFromPrice } = edition.counting
  const change = changeLine(line, changedFigure, value, fields, places)
  const updatedLine = { ...line, ...change }
  const allChanges = { ...change, ...shotPriceOf(updatedLine, edition, places) }
  if (!fieldsFromPrice || changedFigure === 'taxRate' || isGift(line)) return allChanges
  // Without the content of a sales unit, neither the discount nor the price per main unit can be calculated.
  const isContentUnknown = changedFigure !== 'discount' && !number(line.meteringCoefficient)
  return { ...allChanges, ...(isContentUnknown ? { omDiscountrate: 1 } : fieldsFromPrice(updatedLine)) }
}

/** Calculates the unit price from an entered price per shot. */
export function changeShotPrice(line: Line, edition: SalesEdition, places: Places): Partial<Line> {
  const factor = shotPriceFactor(line)
  if (!factor) return { eachIssuePrice: '' }
  if (isNull(line.eachIssuePrice)) return {}
  const eachIssuePrice = reserveDecimal(line.eachIssuePrice, places.price)
  const price = round(eachIssuePrice * factor, places.price)
  return { ...changePrice(line, 'taxPrice', price, edition, places), eachIssuePrice }
}

/**
 * Turns a line into a gift, which is free of charge, or back. `paidLine`: the line before it became a gift, whose prices are
 * restored. It is unknown for a line that was stored as a gift, which then stays free of charge until a price is entered.
 */
export function turnGift(isOn: boolean, line: Line, edition: SalesEdition, places: Places, paidLine?: Line): Partial<Line> {
  const { counting, hasTextGiftTag } = edition
  const { fields } = counting
  const giftTag = { omGiftTag: hasTextGiftTag ? String(isOn) : isOn }
  const money = [fields.price, fields.taxPrice, fields.amount, fields.taxAmount, 'omTaxAmount'] as const
  if (isOn) return { ...giftTag, ...Object.fromEntries(money.map(name => [name, 0])) }
  if (!paidLine) return giftTag
  const change: Partial<Line> = { ...giftTag, ...Object.fromEntries(money.map(name => [name, paidLine[name]])) }
  const updatedLine = { ...line, ...change }
  // Recalculates only what has changed meanwhile, so that an agreed amount is restored to the cent.
  if (!isAlike(updatedLine.omPrice, paidLine.omPrice))
    return { ...change, ...changePrice(updatedLine, 'discount', updatedLine.omDiscountrate, edition, places) }
  if (!isAlike(updatedLine.omTaxrate, paidLine.omTaxrate))
    return { ...change, ...changePrice(updatedLine, 'taxRate', updatedLine.omTaxrate, edition, places) }
  if (isAlike(fields.quantity(updatedLine), fields.quantity(paidLine))) return change
  return { ...change, ...changeLine(updatedLine, 'quantity', '', fields, places) }
}

/** Applies one of the customer's names for a product. In most editions each has its own number and list price. */
export function takeCustomerName(line: Line, name: string, edition: SalesEdition, places: Places): Partial<Line> {
  const { namesHavePrices, fields } = edition.counting
  if (!namesHavePrices) return { omCustProductName: name }
  const nameRecord: CustomerPrice | undefined = line.omCustProductNameList?.find(({ value }) => value === name)
  const omPrice = number(nameRecord?.custProPrice) || number(nameRecord?.bidPrice)
  const omTaxPrice = fields.round(omPrice * (1 + number(line.omTaxrate) / 100), places.price)
  const omCustmaterialno = nameRecord?.itemNum ?? ''
  const change: Partial<Line> = { aliasName: name, omCustProductName: name, omCustmaterialno, omPrice, omTaxPrice }
  const updatedLine = { ...line, ...change }
  const priceChange = changePrice(updatedLine, 'discount', line.omDiscountrate, edition, places)
  return { ...change, ...priceChange, ...changeLine({ ...updatedLine, ...priceChange }, 'quantity', '', fields, places) }
}
