import type { Fields } from '@/components/cards/fields'
import { formatNum, storedNumber } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { isInAuxiliary } from '../../lines/counting/eitherUnit'
import type { Places } from '../../lines/currency'
import { amountText, rateText, withUnit } from '../../lines/lineTexts'
import type { DocumentLine } from '../records'
import type { DocumentEdition } from './editableLine'

type Line = DocumentLine

/** Name of the unit in which a line is delivered or returned. */
export const deliveredUnit = (line: Line, { counting }: DocumentEdition) =>
  counting.read(line, 'salesUnitName') || line.omUnitName || ''
export const auxiliaryUnit = ({ omFzUnitName, fzUnitName }: Line) => omFzUnitName || fzUnitName || ''

/** The delivered or returned quantity with its unit, such as "2 箱". */
export const deliveredText = (line: Line, edition: DocumentEdition) =>
  withUnit(edition.counting.read(line, edition.counting.countedField) || 0, deliveredUnit(line, edition))

/** Whether a line is delivered in another unit than the main one. */
export const hasOwnUnit = ({ meteringCoefficient }: Line) => ![undefined, 0, 1].includes(storedNumber(meteringCoefficient))

/** The packages of a line, such as "2 包，每包 10 箱，余 1 箱". */
function packagesText(line: Line, edition: DocumentEdition) {
  const { omPackageSize: size, omPackageNum: count, omRemainder: rest } = line
  const inUnits = (quantity: unknown) => withUnit(quantity, deliveredUnit(line, edition))
  if (!storedNumber(size)) return undefined
  return `${count ?? 0} 包，每包 ${inUnits(size)}${storedNumber(rest) ? `，余 ${inUnits(rest)}` : ''}`
}

/** A price of the order. Its unit is added if that is the auxiliary one. */
export const orderedPrice = (line: Line, price: unknown) =>
  [formatNum(price), isInAuxiliary(line) && auxiliaryUnit(line)].filter(Boolean).join('/')

/** Fields of a line that cannot be changed. */
export const readOnlyFields: Fields<Line> = [
  ['客户料号', 'omCustmaterialno'],
  ['产品属性', 'omPropertyValues'],
  ['含量', 'content'],
  ['发数', 'numShots'],
]

/** All fields of a stored delivery or return line for the read-only view. */
export function factsOf(edition: DocumentEdition, places: Places, withMoney = false): Fields<Line> {
  const { counting } = edition
  const price = (figure: 'price' | 'taxPrice') => (line: Line) => {
    const value = counting.figureOf(line, figure)
    return isNull(value) ? undefined : orderedPrice(line, value)
  }
  const amount = (figure: 'amount' | 'taxAmount') => (line: Line) => {
    const value = counting.figureOf(line, figure)
    return isNull(value) ? undefined : amountText(value, places)
  }
  const money: Fields<Line> = [
    ['单价(含税)', price('taxPrice')],
    ['单价(不含税)', price('price')],
    ['每模单价', 'eachIssuePrice'],
    ['税率', line => rateText(line)],
    ['金额(不含税)', amount('amount')],
  ]
  return [
    ['订单编号', line => line.omOrder || line.omOrderno],
    ['主单位数量', line => hasOwnUnit(line) && withUnit(counting.read(line, 'omQuantity'), line.omUnitName)],
    [
      '辅单位数量',
      line => (line.fzUnitCode || line.omFzUnitCode) && withUnit(counting.read(line, 'fzQuantity'), auxiliaryUnit(line)),
    ],
    ['包装', line => packagesText(line, edition)],
    ...(withMoney ? money : []),
    ['体积', 'volumeTotal'],
    ['重量', 'sumEveryWeight'],
    ['客户产品名称', 'omCustProductName'],
    ...readOnlyFields,
    ['备注', 'remark'],
  ]
}
