import type { CustomerPrice } from '@/business/sales/records'
import { currencies, customerOf, placesOf } from './customers'
import { roundTo } from './figures'
import { madeToOrder, materials, type Material } from '../warehouse/materials'

export interface SoldProduct extends Material {
  /** Price of one main unit, without tax. */
  price: number
  /** Number of pieces in a package. Undefined if the product is not packed. */
  packageSize?: number
  /** The product is resold as bought, not produced. */
  isBoughtIn: boolean
  /** The bill of materials is incomplete. */
  isIncomplete: boolean
  shots?: typeof fireworkFields
  /** Weight of one piece in kilograms, if known. */
  weight?: number
}

const prices: Record<string, number> = {
  'M-1001': 6.85,
  'M-1002': 25.6,
  'M-1003': 15.2,
  'M-1004': 28.9,
  'M-2001': 0.45,
  'M-2002': 16.8,
  'M-2003': 1680,
  'M-2004': 1150,
  'M-3001': 12800,
  'M-3002': 186.5,
}

/** Fireworks are priced by the shot: a box has 25 shots, each with 2 × 36 pieces. */
const fireworkFields = { productCategory: 'ZHYH', productCategoryName: '组合类', content: '36/2', numShots: 25 }

export const products = [...materials, ...madeToOrder].map((material, at): SoldProduct => {
  const { materialNo } = material
  return {
    ...material,
    price: prices[materialNo] ?? 40 + at * 2.5,
    packageSize: { 'M-2001': 12, 'M-2002': 12, 'M-3002': 10 }[materialNo],
    isBoughtIn: /^M-(1|200[123])/.test(materialNo),
    isIncomplete: materialNo === 'M-2004',
    shots: materialNo === 'M-5001' ? fireworkFields : undefined,
    weight: { 'M-3001': 65, 'M-3002': 18.5 }[materialNo],
  }
})
export const productOf = (code: unknown) => products.find(({ materialNo }) => materialNo === code)

/** Units in which products are sold. */
export const salesUnits = [
  { unitCode: 'PCS', unitName: '件', unitMeasure: 0 },
  { unitCode: 'KG', unitName: '千克', unitMeasure: 2 },
  { unitCode: 'CTN', unitName: '箱', unitMeasure: 2 },
  { unitCode: 'BOX', unitName: '盒', unitMeasure: 0 },
  { unitCode: 'PAL', unitName: '托', unitMeasure: 0 },
  { unitCode: 'T', unitName: '吨', unitMeasure: 3 },
]
export const unitOf = (name: string) => salesUnits.find(({ unitName }) => unitName === name)

/** Number of main units in a sales unit. Some are unknown, such as the rollers on a pallet. */
const factors: Record<string, Record<string, number>> = {
  'M-2001': { BOX: 12, KG: 40 },
  'M-2002': { BOX: 12 },
  'M-3002': { PAL: 40 },
}
export function factorOf({ materialNo, unitName, auxiliaryUnitName, coefficient }: SoldProduct, unitCode: string) {
  if (unitOf(unitName)?.unitCode === unitCode) return 1
  if (unitOf(auxiliaryUnitName)?.unitCode === unitCode) return Number((1 / coefficient).toFixed(6))
  return unitCode === 'T' && unitName === '千克' ? 1000 : factors[materialNo]?.[unitCode]
}

type Names = [aliasName: string, itemNum: string, price?: number][]
/** Names that customers use for products, with the prices agreed for them. */
const customerNames: Record<string, Record<string, Names>> = {
  'KH-001': {
    'M-3002': [
      ['恒达支架 A 型', 'HD-7701', 178],
      ['恒达支架 B 型', 'HD-7702', 182.5],
    ],
    'M-2001': [['法兰螺栓 M8', 'HD-0830', 0.42]],
  },
  // No price is agreed with this customer, so the list price applies.
  'KH-002': { 'M-3001': [['LC 变频柜', 'LC-15K']] },
}
/** Converts a price from yuan to the currency of the customer. */
export function priceFor(customerCode: unknown, price: number) {
  const currencyCode = customerOf(customerCode)?.settlementCurrency ?? 'CNY'
  const { exchangeRate } = currencies.find(currency => currency.currencyCode === currencyCode)!
  return roundTo(price / Number(exchangeRate), placesOf(currencyCode).price)
}
export const customerPrices = (customerCode: unknown, materialNo: string): CustomerPrice[] =>
  (customerNames[String(customerCode)]?.[materialNo] ?? []).map(([aliasName, itemNum, custProPrice = null]) => ({
    aliasName,
    itemNum,
    custProPrice,
  }))
