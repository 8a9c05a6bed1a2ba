import { permittedPlaces } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import { usePlaceChoice, type Place } from '@/components/places'
import { refuse } from '@/kit/notices/toast'

/** Opens the pickers of the two place fields that heads and rows have. */
export function useRowPlace(row: () => Place, service: InventoryService, changed?: () => unknown) {
  const { choose } = usePlaceChoice(row, permittedPlaces(service), { changed })
  return (field: 'factoryCode' | 'warehouseCode') =>
    field === 'warehouseCode' && !row().factoryCode ? refuse('请选择工厂') : choose(field)
}
