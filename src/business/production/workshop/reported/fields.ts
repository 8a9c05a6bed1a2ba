import type { Fields } from '@/components/cards/fields'
import { amount } from '../../common/amount'
import type { ReportRecord } from './records'

const main: Fields<ReportRecord> = [['报工数量', ({ mainQuantity, mainQuantityName }) => amount(mainQuantity, mainQuantityName)]]
const auxiliary: Fields<ReportRecord> = [
  ['辅数量', ({ secondQuantity, secondQuantityName }) => amount(secondQuantity, secondQuantityName)],
]

/** Quantity of a record. The auxiliary one is only shown if there is an auxiliary unit. */
export const quantityFields = ({ secondQuantityName }: ReportRecord) => (secondQuantityName ? [...main, ...auxiliary] : main)

export const storageField: Fields<ReportRecord>[number] = ['入库仓库：', 'pushWarehouse']
