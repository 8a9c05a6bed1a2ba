import type { Fields } from '@/components/cards/fields'
import { storedNumber } from '@/utils/decimal'
import type { ReportRecord } from './records'

const amount = (quantity: unknown, unit = '') => `${storedNumber(quantity) ?? 0} ${unit}`
const main: Fields<ReportRecord> = [['报工数量', ({ mainQuantity, mainQuantityName }) => amount(mainQuantity, mainQuantityName)]]
const auxiliary: Fields<ReportRecord> = [
  ['辅数量', ({ secondQuantity, secondQuantityName }) => amount(secondQuantity, secondQuantityName)],
]

/** How much a record is about. Without an auxiliary unit nothing is counted in it. */
export const quantityFields = ({ secondQuantityName }: ReportRecord) => (secondQuantityName ? [...main, ...auxiliary] : main)

export const storageField: Fields<ReportRecord>[number] = ['入库仓库：', 'pushWarehouse']
