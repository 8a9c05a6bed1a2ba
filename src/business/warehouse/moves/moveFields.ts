import type { Fields } from '@/components/cards/fields'
import { placeText } from '@/components/places'
import { placeOfSide } from '../places'
import type { StockMoveRecord } from '../service'

/** Header fields of a stock move. */
export const moveFields: Fields<StockMoveRecord> = [
  ['移出厂别：', 'outFactoryName'],
  ['移出仓库/库区/库位：', move => placeText(placeOfSide(move, 'out'))],
  ['移入厂别：', 'inFactoryName'],
  ['移入仓库/库区/库位：', move => placeText(placeOfSide(move, 'in'))],
  ['单据日期：', 'moveDate'],
]
