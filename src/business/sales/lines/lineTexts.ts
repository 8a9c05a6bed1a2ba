/*
 * Turns the figures of a sales order line into display text, with units, a currency sign or a
 * percent sign. The edition decides through its counting which fields hold the sold quantity, the
 * prices and the amounts, so factsOf asks it for the field names and builds its rows from the
 * small formatters here. A missing value mostly becomes undefined or an empty string, so that it
 * is not shown as a figure.
 */
import type { Fields } from '@/components/cards/fields'
import { formatNum, parseFormatNum, storedNumber, shortenNumbers } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import type { SalesEdition } from '../edition'
import type { FigureField, SalesOrderLine } from '../records'
import type { Places } from './currency'
import { isGift } from './figures'

type Line = SalesOrderLine

/** A quantity with its unit, such as "2 箱". Undefined if the quantity is unknown. */
export const withUnit = (quantity: unknown, unit: unknown) =>
  isNull(quantity) ? undefined : `${shortenNumbers(quantity)} ${isNull(unit) ? '' : String(unit)}`.trim()

/** A quantity in main units. Stored lines may lack it, which does not mean 0. */
const inMainUnits = (field: FigureField<Line>) => (line: Line) => withUnit(line[field], line.unitName)
export const availableText = (line: Line) =>
  isNull(line.availableQuantity) ? '' : `可用 ${inMainUnits('availableQuantity')(line)}`

/** The sold quantity with its unit, such as "2 箱". */
export const soldText = (line: Line, { counting }: SalesEdition) =>
  withUnit(counting.fields.quantity(line) || 0, counting.pricedUnit(line))

/** An amount with the decimal places of its currency, if some are configured. */
export const amountText = (amount: unknown, places?: Places) =>
  `￥${places && places.money < 6 ? parseFormatNum(amount, places.money) : formatNum(amount)}`

/**
 * Without the check, a line with no tax rate would still get a percent sign.
 */
export const rateText = ({ omTaxrate }: Pick<Line, 'omTaxrate'>) =>
  isNull(omTaxrate) ? undefined : `${storedNumber(omTaxrate)}%`

export const bomOptions = [
  { value: 'standardBom', label: '标准Bom' },
  { value: 'customBom', label: '定制Bom' },
]

/** All fields of a line for the read-only view. */
export function factsOf(edition: SalesEdition, places: Places, withMoney = false): Fields<Line> {
  // The field names differ between editions, so the money rows take them from here and not from
  // fixed names.
  const { fields } = edition.counting
  // Prices skip the currency's decimal places and the ￥ sign, which amounts do get.
  const price = (field: FigureField<Line>) => (line: Line) => (isNull(line[field]) ? undefined : formatNum(line[field]))
  // The check has to come before amountText, which puts ￥ in front of whatever it is given.
  const amount = (field: FigureField<Line>) => (line: Line) => (isNull(line[field]) ? undefined : amountText(line[field], places))
  // These rows are shown only when the caller passes withMoney. The price category further down is
  // outside this block and appears either way.
  const money: Fields<Line> = [
    ['单价(含税)', price(fields.taxPrice)],
    ['单价(不含税)', price(fields.price)],
    ['折扣率', 'omDiscountrate'],
    ['税率', rateText],
    ['金额(含税)', amount(fields.taxAmount)],
    ['金额(不含税)', amount(fields.amount)],
    ['税额', amount('omTaxAmount')],
  ]
  // A row pairs its label with a field name or a function of the line. Some functions give an
  // empty result on purpose: false for a line that is no gift, undefined for an unknown BOM type.
  // The sold quantity falls back to 0, while a missing quantity in main units stays undefined.
  return [
    ['产品编码', 'omProductmodel'],
    ['规格型号', 'omProductspecification'],
    ['客户产品名称', 'omCustProductName'],
    ['客户料号', 'omCustmaterialno'],
    ['客户订单号', 'custOmOrder'],
    ['客户订单行号', 'custOmProductindex'],
    ['赠品', line => isGift(line) && '是'],
    ['数量', line => soldText(line, edition)],
    ['主单位数量', inMainUnits('omQuantity')],
    ['辅单位数量', line => line.fzUnitCode && withUnit(line.fzQuantity, line.fzUnitName)],
    ['可用数量', inMainUnits('availableQuantity')],
    ['预留数量', inMainUnits('reserveQuantity')],
    ['库存数量', inMainUnits('inventoryQuantity')],
    ['已发货数量', inMainUnits('haveDeliveredNumber')],
    ['已出库数量', inMainUnits('omStockout')],
    ...(withMoney ? money : []),
    ['单价类别', 'priceTypeName'],
    ['计划交期', 'omExpectedtime'],
    ['订单交期', 'omProductExpectedTime'],
    ['BOM类型', ({ omBomtype }) => bomOptions.find(({ value }) => value === omBomtype)?.label],
    ['工艺路线', 'omRouteName'],
    ['产品属性', 'omPropertyValues'],
    ['客户需求', 'omCustDemand'],
    ['备注', 'remark'],
  ]
}
