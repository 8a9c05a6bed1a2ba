/*
 * Supplies parameters for opening two warehouse pages in tests, taken from records that the
 * backend returns at that moment.
 */
import type { ShelfStockRow } from '@/business/warehouse/service'
import { linkFixture } from '@/testing/given'
import { liveStockTake, stockBatches } from './links'

export default [
  linkFixture(stockBatches)(async ({ first }) => {
    // The place of a stock row is renamed to the outgoing fields that the link's item uses.
    const { factoryCode: outFactoryCode, warehouseCode: outWarehouseCode } = await first<ShelfStockRow>(
      'shelf-stock/list-shelf-stock-page',
      { queryModel: 1 },
    )
    return { item: { outFactoryCode, outWarehouseCode } }
  }),
  linkFixture(liveStockTake)(async ({ first }) => {
    const { id } = await first<{ id: string }>('inventoryTask/queryInventoryToList', { statusList: ['check'] })
    return { item: { id }, type: 'TAKE_TOCK' }
  }),
]
