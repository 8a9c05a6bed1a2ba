import { placeOfSide } from '@/business/warehouse/places'
import type { StockMovePlaces } from '@/business/warehouse/service'
import { placeText } from '@/components/places'

/** "第一工厂/原料仓/A区/--": where stock lay, or where it lies from now on. */
export const placeOn = (side: 'out' | 'in') => (move: StockMovePlaces) => {
  const place = placeOfSide(move, side)
  return `${place.factoryName || '--'}/${placeText(place)}`
}
