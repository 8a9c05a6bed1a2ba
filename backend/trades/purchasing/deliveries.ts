/*
 * Answers the supplier's requests about deliveries, which are arrivals marked isFromSupplier in
 * the same book that the buyer uses. A delivery first gets its head here, while its lines and
 * later changes go through the helpers from arrivalChanges. No handler looks up the supplier of
 * the user: ownVendor stands for all of them.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { arrivalChanges, headOf, type ArrivalQuery, type ArrivalBody } from './arrivalChanges'
import { usesOrderUnits, hasOutcomeName, ownVendor } from './common'
import { createViews, storages } from './views'

/** Deliveries, as the people of a supplier use them. */
export const deliveries: Trade = factory => {
  const { orders, arrivals } = factory.purchases
  const views = createViews(factory.purchases)
  const { save, addLines, change, countByStatus, pageOfArrivals } = arrivalChanges(factory)

  // The first storage serves as the default for the supplier. The list must not be empty, or this
  // line throws when the trade is set up.
  const [{ storageCode, storageName }] = storages
  const supplierArrivals = () => arrivals.all.filter(({ isFromSupplier }) => isFromSupplier)

  return {
    'purchaseArrival/vendor/getList': (query: ArrivalQuery) => pageOfArrivals(supplierArrivals(), query),
    'purchaseArrival/vendor/getStatusCount': () => countByStatus(supplierArrivals()),
    'basic/getAsnCode': () => factory.newNumber('SH'),
    'purchaseArrival/whetherVendorUser': () => ({
      id: ownVendor.id,
      vendorCode: ownVendor.vendorCode,
      vendorName: ownVendor.vendorName,
      storageCode,
      storageName,
    }),
    'purchaseArrival/validVendorByOrder': ({ purchaseArrivalDetailInfoVOS: lines = [] }: ArrivalBody) => {
      // An order number that does not exist is refused like one of another supplier, because
      // neither is among the own orders. Undefined means that all lines are valid, which includes
      // a body without lines.
      const ownOrders = orders.filter(({ vendorCode }) => vendorCode === ownVendor.vendorCode)
      const foreignLine = lines.find(({ orderNo }) => !ownOrders.some(order => order.orderNo === orderNo))
      return foreignLine ? refuse(400, `采购订单${foreignLine.orderNo}不属于当前供应商`) : undefined
    },
    'vendorRcvAddr/listRcvAddrsByEcId': () => [
      { receiptPlaceCode: 'DZ01', receiptPlaceName: '第一工厂 3 号收货口' },
      { receiptPlaceCode: 'DZ02', receiptPlaceName: '第二工厂 1 号收货口（化工原料专用，需提前预约）' },
    ],
    'purchaseArrival/vendor': (body: ArrivalBody) => {
      // Other handlers find an arrival by its number, so a number already in the book is refused.
      // A body without a number skips this check.
      if (body.arrivalNo && arrivals.byNumber(body.arrivalNo)) return refuse(400, `送货单${body.arrivalNo}已存在`)
      const { id, arrivalNo, shipDate } = arrivals.add({ ...headOf(body), isFromSupplier: true })
      return { id, arrivalNo, shipDate }
    },
    // The reply to a query by number does not contain the id.
    'purchaseArrival/vendor/{arrivalNo}': change(arrival => ({ ...views.arrivalHead(arrival), id: undefined })),
    'purchaseArrivalDetail/getList': change((arrival, _, { user }) => {
      // Spreading false adds nothing, so the outcome name is only blanked for editions that do not
      // return it.
      const list = arrival.lines.map(line => ({
        ...views.arrivalLine(line, arrival, usesOrderUnits(user)),
        ...(!hasOutcomeName(user) && { inspectOutcomeName: undefined }),
      }))
      return { list, total: list.length }
    }),
    'purchaseArrival/vendor/createByPurchaseOrder': addLines,
    // Goods that the buyer need not confirm have arrived once they are sent, so they go into stock.
    'purchaseArrival/vendor/updateArrivalAndDetail': (body: ArrivalBody, call) => {
      // Saving comes first, so that storeGoods works on the arrival with the changes of this
      // request.
      const answer = save(body as never, call)
      const arrival = arrivals.byNumber(body.arrivalNo ?? '')
      if (arrival) arrivals.storeGoods(arrival)
      return answer
    },
  }
}
