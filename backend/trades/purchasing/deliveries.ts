import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { arrivalChanges, headOf, type ArrivalQuery, type SentArrival } from './arrivalChanges'
import { countsInOrderUnits, namesOutcome, ownVendor } from './asked'
import { createViews, storages } from './views'

/** What the people of a supplier see and announce. */
export const deliveries: Trade = factory => {
  const { orders, arrivals } = factory.purchases
  const views = createViews(factory.purchases)
  const { save, addLines, change, countByStatus, listed } = arrivalChanges(factory)

  const [{ storageCode, storageName }] = storages
  const ofSupplier = () => arrivals.all.filter(({ bySupplier }) => bySupplier)

  return {
    'purchaseArrival/vendor/getList': (query: ArrivalQuery) => listed(ofSupplier(), query),
    'purchaseArrival/vendor/getStatusCount': () => countByStatus(ofSupplier()),
    'basic/getAsnCode': () => factory.newNumber('SH'),
    'purchaseArrival/whetherVendorUser': () => ({
      id: ownVendor.id,
      vendorCode: ownVendor.vendorCode,
      vendorName: ownVendor.vendorName,
      storageCode,
      storageName,
    }),
    'purchaseArrival/validVendorByOrder': ({ purchaseArrivalDetailInfoVOS: lines = [] }: SentArrival) => {
      const own = orders.filter(({ vendorCode }) => vendorCode === ownVendor.vendorCode)
      const foreign = lines.find(({ orderNo }) => !own.some(order => order.orderNo === orderNo))
      return foreign ? refuse(400, `采购订单${foreign.orderNo}不属于当前供应商`) : undefined
    },
    'vendorRcvAddr/listRcvAddrsByEcId': () => [
      { receiptPlaceCode: 'DZ01', receiptPlaceName: '第一工厂 3 号收货口' },
      { receiptPlaceCode: 'DZ02', receiptPlaceName: '第二工厂 1 号收货口（化工原料专用，需提前预约）' },
    ],
    'purchaseArrival/vendor': (sent: SentArrival) => {
      if (sent.arrivalNo && arrivals.byNumber(sent.arrivalNo)) return refuse(400, `送货单${sent.arrivalNo}已存在`)
      const { id, arrivalNo, shipDate } = arrivals.add({ ...headOf(sent), bySupplier: true })
      return { id, arrivalNo, shipDate }
    },
    // Whoever asks by the number knows the id.
    'purchaseArrival/vendor/{arrivalNo}': change(arrival => ({ ...views.arrivalHead(arrival), id: undefined })),
    'purchaseArrivalDetail/getList': change((arrival, _, { user }) => {
      const list = arrival.lines.map(line => ({
        ...views.arrivalLine(line, arrival, countsInOrderUnits(user)),
        ...(!namesOutcome(user) && { inspectOutcomeName: undefined }),
      }))
      return { list, total: list.length }
    }),
    'purchaseArrival/vendor/createByPurchaseOrder': addLines,
    // The buyer does nothing about what counts as arrived once it is sent.
    'purchaseArrival/vendor/updateArrivalAndDetail': (sent: SentArrival, call) => {
      const answer = save(sent as never, call)
      const arrival = arrivals.byNumber(sent.arrivalNo ?? '')
      if (arrival) arrivals.storeGoods(arrival)
      return answer
    },
  }
}
