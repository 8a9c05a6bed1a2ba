import type { CustomerPrice } from '@/business/sales/records'
import { currencies, customerOf, placesOf } from './customers'
import { rounded } from './figures'
import { madeToOrder, materials, type Material } from '../warehouse/materials'

export interface SoldProduct extends Material {
  /** For a main unit, without tax. */
  price: number
  /** How many the factory packs together; nothing where it packs none. */
  packageSize?: number
  /** Sold as it is bought. */
  isBoughtIn: boolean
  /** Nobody has finished its bill of materials. */
  isIncomplete: boolean
  shots?: typeof shots
  /** In kilograms, where somebody has weighed one. */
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

/** Some things are paid for by the shot: 25 shots, each with 2 times 36 pieces in it. */
const shots = { productCategory: 'ZHYH', productCategoryName: '组合类', content: '36/2', numShots: 25 }

export const products = [...materials, ...madeToOrder].map((material, at): SoldProduct => {
  const { materialNo } = material
  return {
    ...material,
    price: prices[materialNo] ?? 40 + at * 2.5,
    packageSize: { 'M-2001': 12, 'M-2002': 12, 'M-3002': 10 }[materialNo],
    isBoughtIn: /^M-(1|200[123])/.test(materialNo),
    isIncomplete: materialNo === 'M-2004',
    shots: materialNo === 'M-5001' ? shots : undefined,
    weight: { 'M-3001': 65, 'M-3002': 18.5 }[materialNo],
  }
})
export const productOf = (code: unknown) => products.find(({ materialNo }) => materialNo === code)

/** What things are counted in when they are sold. */
export const salesUnits = [
  { unitCode: 'PCS', unitName: '件', unitMeasure: 0 },
  { unitCode: 'KG', unitName: '千克', unitMeasure: 2 },
  { unitCode: 'CTN', unitName: '箱', unitMeasure: 2 },
  { unitCode: 'BOX', unitName: '盒', unitMeasure: 0 },
  { unitCode: 'PAL', unitName: '托', unitMeasure: 0 },
  { unitCode: 'T', unitName: '吨', unitMeasure: 3 },
]
export const unitOf = (name: string) => salesUnits.find(({ unitName }) => unitName === name)

/** Main units in one of these. Nobody knows how many rollers go on a pallet. */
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
/** What customers call products, and what they pay for them. */
const customerNames: Record<string, Record<string, Names>> = {
  'KH-001': {
    'M-3002': [
      ['恒达支架 A 型', 'HD-7701', 178],
      ['恒达支架 B 型', 'HD-7702', 182.5],
    ],
    'M-2001': [['法兰螺栓 M8', 'HD-0830', 0.42]],
  },
  // He pays what everybody pays.
  'KH-002': { 'M-3001': [['LC 变频柜', 'LC-15K']] },
}
/** Prices are kept in yuan, and asked in the currency of the customer. */
export function priceFor(customerCode: unknown, price: number) {
  const currencyCode = customerOf(customerCode)?.settlementCurrency ?? 'CNY'
  const { exchangeRate } = currencies.find(currency => currency.currencyCode === currencyCode)!
  return rounded(price / Number(exchangeRate), placesOf(currencyCode).price)
}
export const customerPrices = (customerCode: unknown, materialNo: string): CustomerPrice[] =>
  (customerNames[String(customerCode)]?.[materialNo] ?? []).map(([aliasName, itemNum, custProPrice = null]) => ({
    aliasName,
    itemNum,
    custProPrice,
  }))
