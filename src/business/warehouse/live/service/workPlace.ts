import type { endpoints } from '@/api/request'
import type { Place } from '@/components/places'
import type { PlaceLists } from '../../service'

/** The warehouse in which somebody works; the service keeps it for each user. */
export type WorkPlace = Pick<Place, 'factoryCode' | 'factoryName' | 'warehouseCode' | 'warehouseName'>

// unconfirmed: all paths
export const workPlaceService = ({ get, post }: ReturnType<typeof endpoints>) => ({
  /** Without data the user has chosen none yet. */
  getUserWarehouse: get<{ userId?: string }, WorkPlace | null>('basic/getUserWarehouse'),
  saveUserWarehouse: post<{ userId?: string } & WorkPlace>('basic/saveUserWarehouse'),
  /** "2": those of processors, to which goods are sent. */
  queryWarehouseListByType: post<{ facCode: string; type: '2' }, PlaceLists['sgList'] | null>(
    'inventoryTask/queryWarehouseListByType',
  ),
})
