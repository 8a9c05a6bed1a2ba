/*
 * Turns a delivery line into the labels and values shown for it, with each quantity followed by
 * its unit. An entry reads its value through a field name or a function of the line, and the money
 * rows are added on request.
 */
import type { Fields } from '@/components/cards/fields'
import { formatNum, shortenNumbers } from '@/utils/decimal'
import { isNull } from '@/utils/tool'
import { isByPackage } from '../batches/batchQuantities'
import type { SentLine } from '../records'

/** Unit of the quantity to deliver. */
export const soldUnit = (line: SentLine) => (isByPackage(line) ? '大包' : (line.omUnitName ?? ''))

/**
 * A missing quantity shows as 0, and the trim removes the space left behind when the line has no
 * unit name.
 */
export const quantityText = (line: SentLine, field: 'omDeliverquantity' | 'omDeliverMultipleQuantity') =>
  `${shortenNumbers(line[field] || 0)} ${soldUnit(line)}`.trim()

/**
 * Takes the field first and the line later, so that its result can stand in the list as a function
 * of the line.
 */
const amount = (field: 'omTaxUnitPrice' | 'omTaxDeliverAmount' | 'omDeliverAmount') => (line: SentLine) => formatNum(line[field])

/** Fields of a read-only line. */
export const readonlyFields = (withMoney: boolean): Fields<SentLine> => [
  ['销售方式', 'saleMethodName'],
  ['每大包', ({ packageAmount }) => (isNull(packageAmount) ? '' : `${shortenNumbers(packageAmount)} 小包`)],
  ['本次发货数量', line => quantityText(line, 'omDeliverquantity')],
  ['多发数量', line => (Number(line.omDeliverMultipleQuantity) ? quantityText(line, 'omDeliverMultipleQuantity') : '')],
  ['客户产品名称', 'omCustProductName'],
  ['每包数量', ({ omPackageSize }) => (Number(omPackageSize) ? omPackageSize : '')],
  ['包数', ({ omAllPackageNum }) => omAllPackageNum || ''],
  ...(withMoney
    ? ([
        ['单价(含税)', amount('omTaxUnitPrice')],
        ['金额(含税)', amount('omTaxDeliverAmount')],
        ['金额(不含税)', amount('omDeliverAmount')],
      ] satisfies Fields<SentLine>)
    : []),
  ['备注', 'remark'],
]
