import { given, type Visit } from '@/testing/given'
import {
  batchStock,
  deliveredBatch,
  issuedLines,
  materialsFor,
  receivedOrder,
  serialOut,
  serials,
  serialStock,
  stockInBatches,
  stockInDetail,
  stockInWork,
  stockMove,
  stockOutBatches,
  stockOutDetail,
  stockOutWork,
  stockTake,
  stockToMove,
  takenBatches,
  takenSerials,
} from './links'
import { liveDetail, liveStockIn, liveStockOut } from './live/links'
import type { ShelfStockRow, StockInDocument, StockInPendingLine, StockOutDocument, StockTakeLine } from './service'

const openStatuses = { statusList: ['todo', 'partial'] }
const receipt = ({ first }: Visit) => first<StockInDocument>('stock-in/list-stock-in', { type: 'PURCHASE_IN', ...openStatuses })
const delivery = ({ first }: Visit) => first<StockOutDocument>('stock-out/query-sale-delivery-list', openStatuses)
const deliveryLine = async <Line>(visit: Visit) => {
  const { stockOutNo } = await delivery(visit)
  return visit.first<Line>('stock-out/query-work-info', { stockOutNo }, 'stockOutWorkDetailVoList')
}
const firstStockTake = ({ first }: Visit) =>
  first<{ id: string }>('inventoryTask/queryInventoryToList', { statusList: ['check'] })
const firstStock = ({ first }: Visit) => first<ShelfStockRow>('shelf-stock/list-shelf-stock-page', { queryModel: 1 })
/** A batch with serial numbers. */
const serialBatch = <Batch>({ first }: Visit) =>
  first<Batch>('shelf-model/list-shelf-model-page', { queryModel: 2, exactMaterialNo: 'M-2003' })

export default [
  given(stockMove)(async ({ first }) => ({ moveNo: (await first<{ moveNo: string }>('stock-move/getStockMoveList')).moveNo })),
  given(stockToMove)(async visit => {
    const { factoryCode: outFactoryCode, warehouseCode: outWarehouseCode } = await firstStock(visit)
    return { item: { outFactoryCode, outWarehouseCode } }
  }),

  given(batchStock)(async visit => ({ item: await firstStock(visit) })),
  given(serialStock)(async visit => ({ item: await serialBatch(visit) })),
  given(serials)(async visit => ({ flag: '1', opt: await serialBatch(visit) })),
  given(serialOut)(async visit => ({ flag: '1', opt: await serialBatch(visit) })),

  given(stockTake)(async visit => ({ id: (await firstStockTake(visit)).id })),
  given(takenBatches)(async visit => {
    const { id } = await firstStockTake(visit)
    const line = await visit.first<StockTakeLine>('inventoryTask/queryInventoryById', { id }, 'detailList')
    return { item: { ...line, batchNoList: [await serialBatch(visit)] } }
  }),
  given(takenSerials)(async visit => ({ item: await serialBatch(visit) })),

  given(stockOutWork)(async visit => ({ item: await delivery(visit), type: 'shipment', status: 'N' })),
  given(stockOutDetail)(async visit => ({ item: await delivery(visit), type: 'shipment' })),
  given(stockOutBatches)(async visit => ({ materialDetail: await deliveryLine(visit) })),
  given(deliveredBatch)(async visit => ({ opt: await deliveryLine(visit) })),
  given(issuedLines)(async ({ first }) => {
    const { stockOutNo } = await first<StockOutDocument>('stock-out/query-other-out-list')
    return { stockOutNo }
  }),

  given(stockInWork)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  given(stockInDetail)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  given(receivedOrder)(async visit => ({ item: await receipt(visit) })),
  given(stockInBatches)(async visit => {
    const { id } = await receipt(visit)
    const line = await visit.first<StockInPendingLine>('stock-in/get-stock-in-pending-work', { id })
    return { pageType: 'PURCHASE_IN', item: { ...line, stockInId: id, batchNoStockVOList: [await serialBatch(visit)] } }
  }),
  given(materialsFor)(async () => ({ type: 'OTHER_IN' })),

  given(liveStockIn)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  given(liveStockOut)(async visit => {
    const place = { defaultFacCode: 'F1', defaultWarehouseCode: 'W102' }
    return { item: { ...(await delivery(visit)), ...place }, type: 'shipment' }
  }),
  given(liveDetail)(async visit =>
    /(purchase|scrap|produce)_G3/.test(visit.address)
      ? { item: await receipt(visit), type: 'PURCHASE_IN' }
      : { item: await delivery(visit), type: 'shipment' },
  ),
]
