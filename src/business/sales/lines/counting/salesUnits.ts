import { propertiesText } from '@/components/batches/properties'
import { decimal, reserveDecimal, storedNumber } from '@/utils/decimal'
import { isCalculated } from '@/utils/linkedFigures'
import { round } from '@/utils/round'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity, SalesOrderLine } from '../../records'
import { isGift } from '../figures'
import { requiredLineFields, dateRule, dateFieldRule, isNone } from '../rules'
import { convertUnits } from './bothUnits'
import { inPackages, hasVariableCoefficient, number, placesOf, type FollowRules } from './countedFields'
import { emptyCustomerFields, type Counting } from './counting'

type Line = SalesOrderLine

/** Auxiliary units per main unit. */
export const coefficientOf = ({ coefficient, fzCoefficient }: Line) => number(coefficient) || number(fzCoefficient)

const inSalesPackages = ({ salesUnitQuantity, omPackagesize }: Line): Partial<Line> =>
  number(omPackagesize) ? inPackages(salesUnitQuantity, omPackagesize) : {}

const inAuxiliaryUnits = (line: Line) => (line.fzUnitCode ? convertUnits(line, 'omQuantity', 'coefficient', placesOf) : {})
function fromSalesUnits(line: Line): Partial<Line> {
  const [salesQuantity, factor] = [line.salesUnitQuantity, line.meteringCoefficient]
  const omQuantity =
    isNull(salesQuantity) || !number(factor) ? '' : round(number(salesQuantity) * number(factor), placesOf(line.unitMeasure))
  return { omQuantity, ...inAuxiliaryUnits({ ...line, omQuantity }), ...inSalesPackages(line) }
}

/** Sets the quantity in main units, and calculates the one in sales units from it. */
function fromMainUnits(line: Line, omQuantity: Line['omQuantity']): Partial<Line> {
  // Without the content of a box, the number of boxes is unknown.
  if (!number(line.meteringCoefficient) || isNull(omQuantity)) return { omQuantity, salesUnitQuantity: '' }
  // Partial boxes are allowed: rounded up to whole boxes, more would be paid for than is delivered.
  const salesUnitQuantity = round(number(omQuantity) / number(line.meteringCoefficient), 8)
  return { omQuantity, salesUnitQuantity, ...inSalesPackages({ ...line, salesUnitQuantity }) }
}

const fieldsFromEntry: FollowRules = {
  salesUnitQuantity: fromSalesUnits,
  omQuantity(line) {
    if (isNull(line.omQuantity)) return fromSalesUnits(line)
    const omQuantity = number(line.omQuantity)
    return { ...fromMainUnits(line, omQuantity), ...inAuxiliaryUnits({ ...line, omQuantity }) }
  },
  fzQuantity(line) {
    const { omQuantity } = fromSalesUnits(line)
    // The number of boxes stays if they were counted and weighed before their content is known.
    const isContentUnknown =
      hasVariableCoefficient(line) &&
      number(line.fzQuantity) &&
      !number(line.meteringCoefficient) &&
      !isCalculated(line, 'mainQuantity')
    const mainQuantity = isContentUnknown ? line.salesUnitQuantity : omQuantity
    const change = convertUnits({ ...line, omQuantity: mainQuantity }, 'fzQuantity', 'coefficient', placesOf)
    return 'omQuantity' in change ? { ...change, ...fromMainUnits(line, change.omQuantity) } : { omQuantity, ...change }
  },
  /** The entered number of packages stays, and the rest is the remainder. */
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

/** Price per main unit, calculated from the amount of a line. */
const perMainUnit = (amount?: Quantity, quantity?: Quantity | null) =>
  round(decimal(amount).div(decimal(quantity)).toNumber(), 10)

/** Checks the price of a line. `isRequired`: every line needs one, except for gifts. */
const priceRule = (isRequired: boolean): Rule<Line> => [
  line => isRequired && !isGift(line) && isNone(line.salesTaxUnitPrice),
  '单价(含税)须为大于0的数字，请确认！',
]

/**
 * For vantrel and lumbrisk, which sell in any unit, such as boxes. A sales unit contains `meteringCoefficient` main
 * units, and several can be packed together.
 */
export const salesUnits: Counting = {
  rows: 'salesUnits',
  fields: {
    price: 'salesUnitprice',
    taxPrice: 'salesTaxUnitPrice',
    quantity: line => line.salesUnitQuantity,
    amount: 'omSaleAmount',
    taxAmount: 'omTaxSaleAmount',
    listPriceUnits: ({ meteringCoefficient }) => storedNumber(meteringCoefficient) || 1,
    round,
    storedPrice: reserveDecimal,
  },
  countedField: 'salesUnitQuantity',
  fieldsFromEntry,
  pricedUnit: ({ salesUnitName }) => salesUnitName,

  initialFields(product, { omContracttime }): Partial<Line> {
    const propertyText = propertiesText(product.productPropertyList ?? [])
    return {
      ...emptyCustomerFields,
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
      ...(propertyText && { omPropertyValues: propertyText }),
    }
  },
  namesHavePrices: true,

  editableFigures: ['price', 'taxPrice'],
  canCalculate: true,
  // Sales units without a price of their own are priced by the main units in them.
  fieldsFromPrice: ({ salesUnitprice, meteringCoefficient }): Partial<Line> => ({
    omUnitprice: round(number(salesUnitprice) / (number(meteringCoefficient) || 1), 10),
  }),
  fieldsForRequest: ({ omSaleAmount, omTaxSaleAmount, omQuantity }): Partial<Line> => ({
    omUnitprice: perMainUnit(omSaleAmount, omQuantity),
    omTaxUnitPrice: perMainUnit(omTaxSaleAmount, omQuantity),
  }),

  entryRules: ({ hasPriceTypes }, needsPrice) => [
    [line => isNull(line.salesUnitQuantity), '请填写销售数量'],
    // A third of a single piece is rounded to 0 main units.
    [line => isNone(line.salesUnitQuantity) || line.omQuantity === 0, '销售数量需大于0'],
    [line => isNone(line.meteringCoefficient), '转换系数不可为空或0，请确认！'],
    priceRule(needsPrice),
    dateRule,
    [line => hasPriceTypes && isNull(line.priceType), '请选择单价类别'],
  ],
  fieldRules: ({ hasPriceTypes }) => [
    ['salesUnit', line => isNull(line.salesUnit), '请选择销售单位！'],
    ['salesUnitQuantity', line => isNull(line.salesUnitQuantity), '请输入销售数量！'],
    ['meteringCoefficient', line => !line.hasCoefficient && isNull(line.meteringCoefficient), '请输入转换系数！'],
    dateFieldRule,
    ['priceType', line => hasPriceTypes && isNull(line.priceType), '请选择单价类别！'],
  ],
  orderRules: needsPrice => [
    [line => isNone(line.salesUnitQuantity), '销售数量需大于0'],
    [line => isNone(line.meteringCoefficient), '转换系数不可为0，请确认！'],
    priceRule(needsPrice),
  ],
  requiredFields: requiredLineFields,
}
