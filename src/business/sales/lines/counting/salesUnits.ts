import { propertiesText } from '@/components/batches/properties'
import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isWorkedOut } from '@/utils/linkedFigures'
import { round } from '@/utils/round'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity, SalesOrderLine } from '../../records'
import { isGift } from '../figures'
import { always, dated, datedField, isNone } from '../rules'
import { followUnits } from './bothUnits'
import { inPackages, isFree, number, placesOf, type Following } from './counted'
import { ofCustomer, type Counting } from './counting'

type Line = SalesOrderLine

/** Auxiliary units of a main one. */
export const coefficientOf = ({ coefficient, fzCoefficient }: Line) => number(coefficient) || number(fzCoefficient)

const inSalesPackages = ({ salesUnitQuantity, omPackagesize }: Line): Partial<Line> =>
  number(omPackagesize) ? inPackages(salesUnitQuantity, omPackagesize) : {}

const inAuxiliaryUnits = (line: Line) => (line.fzUnitCode ? followUnits(line, 'omQuantity', 'coefficient', placesOf) : {})
function fromSalesUnits(line: Line): Partial<Line> {
  const [sold, factor] = [line.salesUnitQuantity, line.meteringCoefficient]
  const omQuantity = isNull(sold) || !number(factor) ? '' : round(number(sold) * number(factor), placesOf(line.unitMeasure))
  return { omQuantity, ...inAuxiliaryUnits({ ...line, omQuantity }), ...inSalesPackages(line) }
}

/** As many of the units of the sale as make up what is known in main units. */
function fromMainUnits(line: Line, omQuantity: Line['omQuantity']): Partial<Line> {
  // As long as nobody knows what a box has in it, their number is not known either.
  if (!number(line.meteringCoefficient) || isNull(omQuantity)) return { omQuantity, salesUnitQuantity: '' }
  // A third of a box has to end somewhere. As a whole number of boxes, more would be paid than is delivered.
  const salesUnitQuantity = round(number(omQuantity) / number(line.meteringCoefficient), 8)
  return { omQuantity, salesUnitQuantity, ...inSalesPackages({ ...line, salesUnitQuantity }) }
}

const follow: Following = {
  salesUnitQuantity: fromSalesUnits,
  omQuantity(line) {
    if (isNull(line.omQuantity)) return fromSalesUnits(line)
    const omQuantity = number(line.omQuantity)
    return { ...fromMainUnits(line, omQuantity), ...inAuxiliaryUnits({ ...line, omQuantity }) }
  },
  fzQuantity(line) {
    const { omQuantity } = fromSalesUnits(line)
    // Boxes that were counted and weighed stay, though nobody knows yet what is in one.
    const isOpen =
      isFree(line) && number(line.fzQuantity) && !number(line.meteringCoefficient) && !isWorkedOut(line, 'mainQuantity')
    const counted = isOpen ? line.salesUnitQuantity : omQuantity
    const change = followUnits({ ...line, omQuantity: counted }, 'fzQuantity', 'coefficient', placesOf)
    return 'omQuantity' in change ? { ...change, ...fromMainUnits(line, change.omQuantity) } : { omQuantity, ...change }
  },
  /** He fills as many packages as he says, and the rest is loose. */
  omPackageNum: ({ salesUnitQuantity, omPackagesize, omPackageNum }) => ({
    omPackagesize: omPackagesize || 0,
    omPackageNum: omPackageNum || 0,
    omRemainder: Math.max(
      0,
      decimal(salesUnitQuantity)
        .minus(decimal(omPackagesize).times(decimal(omPackageNum)))
        .toNumber(),
    ),
  }),
  omPackagesize: line =>
    number(line.omPackagesize)
      ? inSalesPackages(line)
      : { omPackagesize: 0, omPackageNum: 0, omRemainder: number(line.salesUnitQuantity) },
}

/** What a main unit costs where something is sold in another one. */
const perMainUnit = (amount?: Quantity, quantity?: Quantity | null) =>
  round(decimal(amount).div(decimal(quantity)).toNumber(), 10)

/** `needed`: nothing is sold without a price, unless it is given away. */
const priced = (needed: boolean): Rule<Line> => [
  line => needed && !isGift(line) && isNone(line.salesTaxUnitPrice),
  '单价(含税)须为大于0的数字，请确认！',
]

/**
 * Sold in any unit, such as boxes: one has `meteringCoefficient` main units, and may come in packages of several. Vantrel and lumbrisk.
 */
export const salesUnits: Counting = {
  rows: 'salesUnits',
  fields: {
    price: 'salesUnitprice',
    taxPrice: 'salesTaxUnitPrice',
    quantity: line => line.salesUnitQuantity,
    amount: 'omSaleAmount',
    taxAmount: 'omTaxSaleAmount',
    listed: ({ meteringCoefficient }) => storedNumber(meteringCoefficient) || 1,
    round,
    kept: reserveDecimal,
  },
  counted: 'salesUnitQuantity',
  follow,
  pricedUnit: ({ salesUnitName }) => salesUnitName,

  begin(product, { omContracttime }): Partial<Line> {
    const described = propertiesText(product.productPropertyList ?? [])
    return {
      ...ofCustomer,
      isDefault: '0',
      salesUnit: product.unitCode,
      salesUnitName: product.unitName,
      salesUnitMeasure: product.unitMeasure,
      meteringCoefficient: 1,
      hasCoefficient: true,
      coefficient: product.fzCoefficient,
      salesUnitprice: number(product.omUnitprice),
      oldSalesUnitPrice: number(product.omUnitprice),
      omPackagesize: 0,
      omPackageNum: 0,
      omRemainder: 0,
      omProductExpectedTime: omContracttime,
      ...(described && { omPropertyValues: described }),
    }
  },
  namesHavePrices: true,

  typed: ['price', 'taxPrice'],
  calculates: true,
  // What a main unit costs is the price in every other unit for which there is none.
  agreed: ({ salesUnitprice, meteringCoefficient }): Partial<Line> => ({
    omUnitprice: round(number(salesUnitprice) / (number(meteringCoefficient) || 1), 10),
  }),
  sent: ({ omSaleAmount, omTaxSaleAmount, omQuantity }): Partial<Line> => ({
    omUnitprice: perMainUnit(omSaleAmount, omQuantity),
    omTaxUnitPrice: perMainUnit(omTaxSaleAmount, omQuantity),
  }),

  entryRules: ({ hasPriceTypes }, needsPrice) => [
    [line => isNull(line.salesUnitQuantity), '请填写销售数量'],
    // A third of a single piece is none.
    [line => isNone(line.salesUnitQuantity) || line.omQuantity === 0, '销售数量需大于0'],
    [line => isNone(line.meteringCoefficient), '转换系数不可为空或0，请确认！'],
    priced(needsPrice),
    dated,
    [line => hasPriceTypes && isNull(line.priceType), '请选择单价类别'],
  ],
  fieldRules: ({ hasPriceTypes }) => [
    ['salesUnit', line => isNull(line.salesUnit), '请选择销售单位！'],
    ['salesUnitQuantity', line => isNull(line.salesUnitQuantity), '请输入销售数量！'],
    ['meteringCoefficient', line => !line.hasCoefficient && isNull(line.meteringCoefficient), '请输入转换系数！'],
    datedField,
    ['priceType', line => hasPriceTypes && isNull(line.priceType), '请选择单价类别！'],
  ],
  orderRules: needsPrice => [
    [line => isNone(line.salesUnitQuantity), '销售数量需大于0'],
    [line => isNone(line.meteringCoefficient), '转换系数不可为0，请确认！'],
    priced(needsPrice),
  ],
  filledIn: always,
}
