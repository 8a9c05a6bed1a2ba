import { endpoints } from '@/api/request'
import { placeOf } from '@/business/warehouse/places'
import type { InventoryItem, StorageLocation } from '@/business/warehouse/service'
import { showError } from '@/kit/notices/toast'

/** Material in a package, with its storage place. */
interface MaterialPackage extends InventoryItem, StorageLocation {
  assistUnitCode?: string
  assistUnitName?: string
  assistUnitMeasure?: number | null
  conversionCoefficient?: number | null
}

const { post } = endpoints('/ywms/iim/web/', 'gatewayApi')
const scanPackage = post<{ barcode: string }, MaterialPackage | null>('stock-in-app/scanPackage')

/** Looks up the material in a package by its label. If there is none, shows an error and returns undefined. */
export async function materialInPackage(barcode: string): Promise<InventoryItem | undefined> {
  const { data, msg } = await scanPackage({ barcode })
  if (!data) return void showError(msg || `[${barcode}]查找失败，请重新扫描！`, { duration: 2500 })
  return {
    ...data,
    ...placeOf(data),
    auxiliaryUnitCode: data.assistUnitCode,
    auxiliaryUnitName: data.assistUnitName,
    auxiliaryUnitMeasure: data.assistUnitMeasure,
    coefficient: data.conversionCoefficient,
  }
}
