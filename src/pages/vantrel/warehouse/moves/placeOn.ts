import { placeOfSide } from '@/business/warehouse/places'
import type { StockMovePlaces } from '@/business/warehouse/service'
import { placeText } from '@/components/places'

/** Text of the old ("out") or new ("in") place of a move, such as "第一工厂/原料仓/A区/--". */
export const placeOn = (side: 'out' | 'in') => (move: StockMovePlaces) => {
  const place = placeOfSide(move, side)
  return `${place.factoryName || '--'}/${placeText(place)}`
}
