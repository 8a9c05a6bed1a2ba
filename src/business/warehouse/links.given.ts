/*
 * Gives each warehouse page link parameters with which its page can be opened in a test. Each
 * entry pairs a link with an async function that builds those parameters, in most cases from a
 * record requested through the fixture context. The helpers above the list hold the shared
 * queries, so links for the same kind of document start from the same request. Where a page needs
 * a line of a document, the document is requested first, because its number or id is the key for
 * the second request.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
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
  countedBatches,
  countedSerials,
} from './links'
import { liveDetail, liveStockIn, liveStockOut } from './live/links'
import type { ShelfStockRow, StockInDocument, StockInPendingLine, StockOutDocument, StockTakeLine } from './service'

/**
 * Leaves out the statuses `done` and `close`, so the work pages get a document whose goods can
 * still be booked.
 */
const openStatuses = { statusList: ['todo', 'partial'] }
const receipt = ({ first }: FixtureContext) =>
  first<StockInDocument>('stock-in/list-stock-in', { type: 'PURCHASE_IN', ...openStatuses })
const delivery = ({ first }: FixtureContext) => first<StockOutDocument>('stock-out/query-sale-delivery-list', openStatuses)
/**
 * The type that the caller expects decides `Line`: the same response serves as `materialDetail`
 * for `stockOutBatches` and as `opt` for `deliveredBatch`.
 */
const deliveryLine = async <Line>(visit: FixtureContext) => {
  const { stockOutNo } = await delivery(visit)
  return visit.first<Line>('stock-out/query-work-info', { stockOutNo }, 'stockOutWorkDetailVoList')
}
const firstStockTake = ({ first }: FixtureContext) =>
  first<{ id: string }>('inventoryTask/queryInventoryToList', { statusList: ['check'] })
const firstStock = ({ first }: FixtureContext) => first<ShelfStockRow>('shelf-stock/list-shelf-stock-page', { queryModel: 1 })
/** A batch with serial numbers. */
const serialBatch = <Batch>({ first }: FixtureContext) =>
  first<Batch>('shelf-model/list-shelf-model-page', { queryModel: 2, exactMaterialNo: 'M-2003' })

/**
 * `liveDetail` is shared by several pages, so its entry looks at the address: one with
 * `purchase_G3` gets a receipt, while one with `shipment_G3` falls through to a delivery.
 */
export default [
  linkFixture(stockMove)(async ({ first }) => ({
    moveNo: (await first<{ moveNo: string }>('stock-move/getStockMoveList')).moveNo,
  })),
  linkFixture(stockToMove)(async visit => {
    // The place of the stock row becomes the source of the move, hence the new names with `out`.
    const { factoryCode: outFactoryCode, warehouseCode: outWarehouseCode } = await firstStock(visit)
    return { item: { outFactoryCode, outWarehouseCode } }
  }),

  linkFixture(batchStock)(async visit => ({ item: await firstStock(visit) })),
  linkFixture(serialStock)(async visit => ({ item: await serialBatch(visit) })),
  linkFixture(serials)(async visit => ({ flag: '1', opt: await serialBatch(visit) })),
  linkFixture(serialOut)(async visit => ({ flag: '1', opt: await serialBatch(visit) })),

  linkFixture(stockTake)(async visit => ({ id: (await firstStockTake(visit)).id })),
  linkFixture(countedBatches)(async visit => {
    const { id } = await firstStockTake(visit)
    const line = await visit.first<StockTakeLine>('inventoryTask/queryInventoryById', { id }, 'detailList')
    // `batchNoList` comes after the spread, so it replaces a list that the line may already have.
    return { item: { ...line, batchNoList: [await serialBatch(visit)] } }
  }),
  linkFixture(countedSerials)(async visit => ({ item: await serialBatch(visit) })),

  linkFixture(stockOutWork)(async visit => ({ item: await delivery(visit), type: 'shipment', status: 'N' })),
  linkFixture(stockOutDetail)(async visit => ({ item: await delivery(visit), type: 'shipment' })),
  linkFixture(stockOutBatches)(async visit => ({ materialDetail: await deliveryLine(visit) })),
  linkFixture(deliveredBatch)(async visit => ({ opt: await deliveryLine(visit) })),
  linkFixture(issuedLines)(async ({ first }) => {
    const { stockOutNo } = await first<StockOutDocument>('stock-out/query-other-out-list')
    return { stockOutNo }
  }),

  linkFixture(stockInWork)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  linkFixture(stockInDetail)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  linkFixture(receivedOrder)(async visit => ({ item: await receipt(visit) })),
  linkFixture(stockInBatches)(async visit => {
    const { id } = await receipt(visit)
    const line = await visit.first<StockInPendingLine>('stock-in/get-stock-in-pending-work', { id })
    // The pending line is looked up by the document's id, and the page needs that id again as
    // `stockInId`. Both fields after the spread take precedence over those of the line.
    return { pageType: 'PURCHASE_IN', item: { ...line, stockInId: id, batchNoStockVOList: [await serialBatch(visit)] } }
  }),
  linkFixture(materialsFor)(async () => ({ type: 'OTHER_IN' })),

  linkFixture(liveStockIn)(async visit => ({ item: await receipt(visit), type: 'PURCHASE_IN' })),
  linkFixture(liveStockOut)(async visit => {
    // A list adds the user's warehouse to the document before it opens this page. No list is
    // involved here, so the place is fixed.
    const place = { defaultFacCode: 'F1', defaultWarehouseCode: 'W102' }
    return { item: { ...(await delivery(visit)), ...place }, type: 'shipment' }
  }),
  linkFixture(liveDetail)(async visit =>
    /(purchase|scrap|produce)_G3/.test(visit.address)
      ? { item: await receipt(visit), type: 'PURCHASE_IN' }
      : { item: await delivery(visit), type: 'shipment' },
  ),
]
