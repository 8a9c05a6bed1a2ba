import type { LiveService, StockBatch } from '@/business/warehouse/live/service'
import { placeCodes, placeOfSide, placeOfStock } from '@/business/warehouse/places'
import type { StockMoveItemQuery, StockMoveMaterial } from '@/business/warehouse/service'
import { placeText } from '@/components/places'
import { screen } from '@/kit/pages/screens'
import { stockBatches } from './links'

/** Identifies the stock of a batch at a place. Each can be in a form only once. */
export const stockKey = ({ materialNo, batchNo, inventoryTypeCode, ...place }: StockMoveMaterial) =>
  JSON.stringify([materialNo, batchNo || '', inventoryTypeCode || '', ...Object.values(placeCodes(placeOfStock(place)))])

/** Page to select stock for a form. Each row is a batch at a place. */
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
              // A form with two places passes the one where the stock is as `out…`.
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
