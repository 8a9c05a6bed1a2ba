/*
 * Answers two paged queries on warehouse documents: issues of type producePicking and receipts of
 * type PRODUCTION_IN. Both take the same path: filter by type and part of the document number,
 * take the page, then build a row with its detail lines for each document left. The work order is
 * not read from the document; it is found by searching the orders for the one that lists it. Both
 * queries only read the shared state.
 */
import type { StockRequest } from '@/business/workOrders/records'
import type { PageRequest } from '@/kit/pagedList'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import type { WorkOrder } from '../../workOrders/orders'

type RequestQuery = { keyWord?: string } & PageRequest

/**
 * The keys match those of receiptNames, but `checking` reads differently there: an issue waits for
 * approval, a receipt for inspection.
 */
const issueNames: Record<string, string> = {
  draft: '草稿',
  todo: '待出库',
  partial: '部分出库',
  checking: '审核中',
  done: '已出库',
  close: '关闭',
}
const receiptNames: Record<string, string> = {
  draft: '草稿',
  todo: '待入库',
  partial: '部分入库',
  checking: '待检验',
  done: '已入库',
  close: '关闭',
}

/**
 * The `!` relies on the material number being known to materialOf, as the destructuring has no
 * fallback.
 */
function product(materialNo: string) {
  const { modelName, modelSpec, unitName } = materialOf(materialNo)!
  return { materialNo, materialName: modelName, materialSpec: modelSpec, unitName }
}
/** Requested quantity, and how much of it the warehouse has handled. */
const amounts = (lines: [requested: number, handled: number][]) => {
  const stockQuantity = sumOf(lines, ([requested]) => requested)
  const assignedQuantity = sumOf(lines, ([, handled]) => handled)
  // The rate is a percentage of the sums, not an average of the lines: [10, 4] and [30, 16] give
  // 40, 20 and 50. With nothing requested, `&&` yields 0 instead of dividing by zero.
  return { stockQuantity, assignedQuantity, rate: stockQuantity && round((100 * assignedQuantity) / stockQuantity) }
}

/** Default place of finished goods. */
const goodsPlace = { factoryCode: 'F1', warehouseCode: 'W102', shelfAreaCode: 'W102-A', shelfCode: 'W102-A-01' }

/** Material issues for production and receipts of finished goods, which are documents of the warehouse. */
export const stockRequests: Trade = ({ issues, receipts, workOrders: { orders } }) => {
  const orderFields = (order?: WorkOrder) => ({
    orderCode: order?.orderCode ?? '',
    orderLine: order?.salesLine?.omProductindex ?? '',
  })

  return {
    'kzrWmStockOut/queryPickingPage': ({ keyWord = '', ...page }: RequestQuery) => {
      // An empty keyword is part of any number, so a query without one returns all documents of
      // the type.
      const matchingIssues = issues.issues.filter(
        ({ type, stockOutNo }) => type === 'producePicking' && stockOutNo.includes(keyWord),
      )
      const { list, total } = pageOf(matchingIssues, page)
      const rows = list.map((issue): StockRequest => {
        // `includes` compares object identity, so an order has to hold the very same issue object
        // as the warehouse list; a copy would leave the order fields empty.
        const order = orders.find(entry => entry.issues.includes(issue))
        const lines = issue.lines.map(({ materialNo, requestedQuantity, issuedQuantity }) => ({
          ...product(materialNo),
          ...amounts([[requestedQuantity, issuedQuantity]]),
        }))
        // The row names the product of the order, while its detail lines name the materials.
        // Without an order, the first line stands in, which needs at least one line.
        return {
          ...product(order?.materialNo ?? issue.lines[0].materialNo),
          ...amounts(issue.lines.map(({ requestedQuantity, issuedQuantity }) => [requestedQuantity, issuedQuantity])),
          ...orderFields(order),
          stockOutNo: issue.stockOutNo,
          statusName: issueNames[issue.status],
          detailLst: lines,
        }
      })
      return { list: rows, total }
    },

    'kzrWmStockIn/queryWarehousingPage': ({ keyWord = '', ...page }: RequestQuery) => {
      const matchingReceipts = receipts.receipts.filter(
        ({ type, stockInNo }) => type === 'PRODUCTION_IN' && stockInNo.includes(keyWord),
      )
      const { list, total } = pageOf(matchingReceipts, page)
      const rows = list.map((receipt): StockRequest => {
        const order = orders.find(entry => entry.receipts.includes(receipt))
        const lines = receipt.lines.map(({ materialNo, requestedQuantity, receivedQuantity, storedBatches, batches }) => {
          // The place comes from the first stored batch, then from the shelf of the first batch,
          // and last from the default place.
          const place: PlaceCodes = storedBatches[0]?.place ?? batches[0]?.shelf ?? goodsPlace
          // The batch number comes from stored batches alone, so it stays empty until one exists.
          // The inspection text follows the status of the whole receipt, so its lines share it.
          return {
            ...product(materialNo),
            ...amounts([[requestedQuantity, receivedQuantity]]),
            ...placeFields(place),
            ...orderFields(order),
            batchNo: storedBatches[0]?.batchNo ?? '',
            qrStatus: receipt.status === 'checking' ? '待检验' : '质检合格',
          }
        })
        return {
          ...amounts(receipt.lines.map(({ requestedQuantity, receivedQuantity }) => [requestedQuantity, receivedQuantity])),
          ...placeFields(lines[0]),
          stockInNo: receipt.stockInNo,
          statusName: receiptNames[receipt.status],
          detailLst: lines,
        }
      })
      return { list: rows, total }
    },
  }
}
