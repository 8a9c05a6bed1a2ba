import { placeLists } from '@/business/warehouse/places'
import type { PlaceLookups } from '@/components/places'
import { piecemeal } from '../service'

/** Lists of the places that have a material in stock. */
export const stockPlaces = (materialNo: string): PlaceLookups => ({
  ...placeLists({
    getFacStorModelList: ({ facCode, ...below }) =>
      piecemeal.getPlacesInStock({ materialNo, ...(facCode !== 'all' && { facCode }), ...below }),
  }),
  // Labels of places are not scanned here.
  find: async () => undefined,
})
