import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { PlaceLists } from '../../service'

/** Warehouse in which the user works. The service stores it for each user. */
export type WorkPlace = Pick<Place, 'factoryCode' | 'factoryName' | 'warehouseCode' | 'warehouseName'>

// unconfirmed: all paths
export const workPlaceService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  /** Returns no data if the user has not chosen a warehouse yet. */
  getUserWarehouse: get<{ userId?: string }, WorkPlace | null>('basic/getUserWarehouse'),
  saveUserWarehouse: post<{ userId?: string } & WorkPlace>('basic/saveUserWarehouse'),
  /** "2": warehouses of processors, to which goods are sent. */
  queryWarehouseListByType: post<{ facCode: string; type: '2' }, PlaceLists['sgList'] | null>(
    'inventoryTask/queryWarehouseListByType',
  ),
})
