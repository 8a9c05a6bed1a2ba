import type { LiveService, StockBatch } from '@/business/warehouse/live/service'
import { placeCodes, placeOfSide, placeOfStock } from '@/business/warehouse/places'
import type { StockMoveItemQuery, StockMoveMaterial } from '@/business/warehouse/service'
import { placeText } from '@/components/places'
import { screen } from '@/kit/pages/screens'
import { stockBatches } from './links'

/** Stock with the same key is the same: it may stand in a form once. */
export const stockKey = ({ materialNo, batchNo, inventoryTypeCode, ...place }: StockMoveMaterial) =>
  JSON.stringify([materialNo, batchNo || '', inventoryTypeCode || '', ...Object.values(placeCodes(placeOfStock(place)))])

/** The page on which stock is ticked for a form, a batch at a place in each row. */
export const stockChoice = (service: LiveService) =>
  screen(
    () => import('@/business/warehouse/moves/SelectItem.vue'),
    {
      edition: {
        service: {
          queryItemByFactory: ({ pageNo = 1, pageSize, keyWord, ...item }: StockMoveItemQuery) =>
            service.listStockBatches({
              pageNo,
              pageSize,
              keyWord,
              queryModel: 2,
              notDisplayZeroStock: true,
              batchNoEq: item.batchNoEq,
              // A form with two places names the one where the stock lies.
              ...placeCodes(item.outFactoryCode === undefined ? placeOfStock(item) : placeOfSide(item, 'out')),
            }),
        },
        stockKey,
        stockFields: [
          ['物料名称', 'modelName'],
          ['规格型号', 'modelSpec'],
          ['批次号', 'batchNo'],
          ['品质类型', row => (row as StockBatch).inventoryTypeName],
          ['工厂', 'factoryName'],
          ['仓库/库区/库位', stock => placeText(stock)],
        ],
      },
    },
    stockBatches,
  )
