import { permittedPlaces } from '@/business/warehouse/places'
import type { InventoryService } from '@/business/warehouse/service'
import { usePlaceChoice, type Place } from '@/components/places'
import { showError } from '@/kit/notices/toast'

/** Returns a function that opens the picker of a place field, for a document header or a line. */
export function useRowPlace(row: () => Place, service: InventoryService, onChange?: () => unknown) {
  const { choose } = usePlaceChoice(row, permittedPlaces(service), { onChange })
  return (field: 'factoryCode' | 'warehouseCode') =>
    field === 'warehouseCode' && !row().factoryCode ? showError('请选择工厂') : choose(field)
}
