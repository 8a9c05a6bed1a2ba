import { accountOf, type Edition } from '../../accounts'
import { envelope, refuse } from '../../answers'
import type { Handler, Trade, UserCall } from '../../factory'
import type { Person } from '../../people'
import { pageOf, timeText } from '../../records'
import { materialOf, materials } from '../../warehouse/materials'
import { round } from '../../warehouse/quantities'
import { salesLines } from '../outsourcing/orders'
import { arrivalStatuses, createArrivals, type Arrival, type SentLine } from './arrivals'
import { orderForm, soldItem } from './orderForm'
import { createOrders, prices, vendorOf, vendors, type OrderLine } from './orders'
import { boughtItem, createViews, isKeptByBatches, itemFields, storages } from './views'

interface Page {
  pageNo?: number
  currentPage?: number
  pageSize: number
}
interface LineQuery extends Page {
  status?: string
  confirm?: string
  segment3?: string
  purchaseType?: string
  searchKey?: string
  orderNo?: string
  vendorCode?: string
  vendorCodeList?: string[]
  orderDateRangeList?: [string, string]
  planArrivalDateRangeList?: [string, string]
}
interface ArrivalQuery extends Page {
  status?: string
  segment3?: string
  searchKey?: string
  arrivalNo?: string
  arrivalDateRangeList?: [string, string]
}
interface SentArrival {
  id?: string | null
  arrivalNo?: string
  status: string
  purchaseType?: string
  segment3?: string
  vendorCode?: string
  shipDate?: string
  purchaseArrivalDetailInfoVOS?: SentLine[]
}

const within = (day: string, range?: [string, string] | null) => !range?.length || (day >= range[0] && day <= range[1])
const pageOfRows = <Row>(rows: Row[], { pageNo, currentPage = pageNo, pageSize }: Page) =>
  pageOf(rows, { pageNo: currentPage, pageSize })
/** The unit of an order counts in these editions. */
const countsInOrderUnits = (user: Person) => ['vantrel', 'lumbrisk'].includes(accountOf(user).account)
/** Whoever works for a supplier works for this one. */
const [ownVendor] = vendors

/** Buying: orders, what arrives of them, and what the suppliers announce. */
export const purchasing: Trade = factory => {
  const folders = { standard: 'vqlmc', ostrelk: '_ostrelk/vqlwmc', kelvarn: '_kelvarn/vqlmc' }
  const withApproval: Edition[] = ['standard', 'arvelin', 'quondel', 'bremoth', 'pelmora', 'ostrelk', 'kelvarn', 'vantrel']
  factory.links.push(
    {
      module: 'mc',
      folders,
      name: '采购管理',
      links: [
        ['采购到货', 'purchaseArrival/index'],
        ['采购订单查询', 'purchaserOrderQuery/index'],
        ['采购订单审批', 'purchaseOrder/index', ...withApproval],
        ['采购订单', 'purchaseOrder/index', 'lumbrisk'],
      ],
    },
    {
      module: 'mc',
      folders,
      name: '供应商协同',
      more: true,
      links: [
        ['供应商送货', 'supplierDeliveryManage/index'],
        ['供应商订单查询', 'supplierOrderQuery/index'],
      ],
    },
  )

  const orders = createOrders(factory)
  const book = createArrivals(factory, orders)
  const { arrivals, add, takeLines, update, find, byNumber } = book
  const views = createViews(book, orders)

  /** What was delivered before the day begins, in each state. */
  function seed(status: string, at: number, line: number, quantity: number, more: Partial<Arrival> = {}) {
    const source = orders[at].lines[line]
    const [{ id: purchaserId, realName: purchaser }] = factory.people
    const arrival = add({ vendorCode: orders[at].vendorCode, head: { purchaserId, purchaser }, ...more })
    const sent = { orderNo: orders[at].orderNo, orderRowIndex: source.rowIndex }
    takeLines(arrival, [sent], () => quantity)
    arrival.status = status
    return arrival
  }
  seed('nullify', 0, 1, 2)
  const stored = seed('confirmed', 0, 0, 100)
  book.storeGoods(stored)
  seed('delivery', 2, 0, 20)
  seed('delivery', 3, 0, 40)
  seed('delivery', 1, 0, 50.25)
  seed('newing', 1, 1, 30)
  seed('newing', 0, 1, 3, { bySupplier: true })
  const inspected = seed('delivery', 0, 2, 50, { bySupplier: true })
  Object.assign(inspected.lines[0], {
    inspected: 50,
    inspection: { id: '', checkoutCode: factory.newNumber('ZJ'), checkoutResult: '1' },
  })

  /** Of an arrival that still is there. */
  const change =
    <Sent>(act: (arrival: Arrival, sent: Sent, call: UserCall) => unknown): Handler =>
    (sent: Sent & { id?: string; arrivalNo?: string }, call) => {
      const arrival = sent.id ? find(sent.id) : byNumber(sent.arrivalNo ?? '')
      return arrival ? act(arrival, sent, call) : refuse(404, '到货单不存在')
    }

  function linesFor({ searchKey = '', ...query }: LineQuery, lines: OrderLine[]) {
    const type = query.purchaseType || query.segment3
    return lines.filter(
      line =>
        (!type || line.order.segment3 === type) &&
        (!query.status || line.order.status === query.status) &&
        (!query.confirm || line.confirm === query.confirm) &&
        (!query.orderNo || line.order.orderNo === query.orderNo) &&
        (!query.vendorCode || line.order.vendorCode === query.vendorCode) &&
        (!query.vendorCodeList?.length || query.vendorCodeList.includes(line.order.vendorCode)) &&
        within(line.order.orderDate, query.orderDateRangeList) &&
        within(line.planArrivalDate, query.planArrivalDateRangeList) &&
        [line.order.orderNo, line.materialNo, materialOf(line.materialNo)!.modelName].some(text => text.includes(searchKey)),
    )
  }
  const shownLines = (lines: OrderLine[], user: Person) => lines.map(line => views.orderLine(line, countsInOrderUnits(user)))
  const placed = () => views.lines().filter(({ order }) => !['newing', 'checking'].includes(order.status))

  const countByStatus = (rows: Arrival[]) =>
    Object.entries(arrivalStatuses).map(([prop, label]) => ({
      prop,
      label,
      count: rows.filter(({ status }) => status === prop).length,
    }))
  const ofBuyer = () => arrivals.filter(({ bySupplier, status }) => !bySupplier || !['newing', 'nullify'].includes(status))
  const ofSupplier = () => arrivals.filter(({ bySupplier }) => bySupplier)
  function listed(rows: Arrival[], { searchKey = '', ...query }: ArrivalQuery) {
    const found = rows.filter(
      ({ status, purchaseType, shipDate, arrivalNo, vendorCode }) =>
        (!query.status || status === query.status) &&
        (!query.segment3 || purchaseType === query.segment3) &&
        (!query.arrivalNo || arrivalNo === query.arrivalNo) &&
        within(shipDate, query.arrivalDateRangeList) &&
        [arrivalNo, vendors.find(vendor => vendor.vendorCode === vendorCode)?.vendorName ?? ''].some(text =>
          text.includes(searchKey),
        ),
    )
    return pageOfRows(found.map(views.arrivalHead), query)
  }

  /** A new arrival with lines of orders. The reply names it behind a comma. */
  function create(sent: SentArrival, user: Person) {
    const { purchaseArrivalDetailInfoVOS: lines = [], status, purchaseType, shipDate, ...head } = sent
    const arrival = add({ purchaseType: purchaseType || 'NORMAL', shipDate, head })
    const refusal = takeLines(arrival, lines, (line, source) => book.quantityOf(line, source, countsInOrderUnits(user)))
    if (refusal) {
      arrivals.splice(arrivals.indexOf(arrival), 1)
      return refusal
    }
    arrival.status = status
    return arrival
  }

  const save: Handler = ({ purchaseArrivalDetailInfoVOS: lines = [], status, ...head }: SentArrival, { user }) => {
    const { shipDate, purchaseType, segment3 = purchaseType } = head
    const arrival = head.id ? find(head.id) : byNumber(head.arrivalNo ?? '')
    const answer = update(arrival, lines, status, countsInOrderUnits(user), head)
    if (arrival && 'id' in answer) Object.assign(arrival, shipDate && { shipDate }, segment3 && { purchaseType: segment3 })
    return answer
  }

  const saveByHand: Handler = (sent: SentArrival, call) => {
    const known = sent.arrivalNo ? byNumber(sent.arrivalNo) : undefined
    if (sent.arrivalNo && !known) return refuse(404, '到货单不存在')
    const vendor = vendorOf(sent.vendorCode ?? '')
    if (!vendor) return refuse(400, '供应商不存在')
    const { vendorCode, mustConfirm } = vendor
    const arrival = known ?? add({ arrivalType: 'arrivalHand' })
    const answer = save({ ...sent, id: arrival.id } as never, call)
    if ('id' in (answer as object)) Object.assign(arrival, { vendorCode, arrivalConfirm: mustConfirm ? 'Y' : 'N' })
    else if (!known) arrivals.splice(arrivals.indexOf(arrival), 1)
    return answer
  }

  const headOf = ({ segment3 = 'NORMAL', shipDate, vendorCode, arrivalNo, ...head }: SentArrival) => ({
    purchaseType: segment3,
    ...(shipDate && { shipDate }),
    ...(arrivalNo && { arrivalNo }),
    vendorCode: vendorCode || ownVendor.vendorCode,
    head,
  })

  const inspectionView = (arrival: Arrival, user: Person) =>
    book.toInspect(arrival).map(line => {
      const shown = views.arrivalLine(line, arrival, countsInOrderUnits(user))
      return { ...shown, arrivalQuantity: round(line.arrived - line.inspected) }
    })

  const priceList = (vendorCode: string) =>
    Object.entries(prices[vendorCode] ?? {}).map(([itemCode, purchasePrice]) => ({ itemCode, purchasePrice }))

  return {
    'purchaseArrival/getList': (query: ArrivalQuery) => listed(ofBuyer(), query),
    'purchaseArrival/getStatusCount': () => countByStatus(ofBuyer()),
    'purchaseArrival/vendor/getList': (query: ArrivalQuery) => listed(ofSupplier(), query),
    'purchaseArrival/vendor/getStatusCount': () => countByStatus(ofSupplier()),
    'purchaseArrival/{id}': change((arrival, sent: SentArrival, { method }) => {
      if (method === 'PUT') return void Object.assign(arrival, headOf(sent))
      if (!['newing', 'nullify'].includes(arrival.status)) return refuse(400, '到货单已送货，不能删除')
      arrivals.splice(arrivals.indexOf(arrival), 1)
      return envelope({ code: 200, msg: '删除成功', data: null })
    }),
    'purchaseArrival/changeStatus/{change}': ({ change: changed }: { change: string }) => {
      const [id, status] = changed.split('&')
      const arrival = find(id)
      if (!arrival) return refuse(404, '到货单不存在')
      if (arrival.lines.some(line => line.stored || line.inspected)) return refuse(400, '到货单已入库或送检，不能作废')
      arrival.status = status
      return undefined
    },

    'purchaseOrder/getDetailListByArrival': (query: LineQuery, { user }) => {
      const open = placed().filter(line => line.order.status === 'purchaseing' && book.openOf(line) > 0)
      return pageOfRows(shownLines(linesFor(query, open), user), query)
    },
    'purchaseArrival/createByPurchaseOrder': (sent: SentArrival, { user }) => {
      const answer = create(sent, user)
      return 'arrivalNo' in answer ? envelope({ code: 200, msg: `新增成功,${answer.arrivalNo}`, data: null }) : answer
    },
    'purchaseArrival/createAutoByPurchaseOrder': (sent: SentArrival, { user }) => {
      const answer = create(sent, user)
      if (!('arrivalNo' in answer)) return answer
      book.storeGoods(answer)
      return views.wholeArrival(answer, countsInOrderUnits(user))
    },
    'purchaseArrival/autoStockInByWeb/{arrivalNo}': change(arrival => book.storeGoods(arrival)),

    'purchaseArrival/info/{id}': change((arrival, _, { user }) => views.wholeArrival(arrival, countsInOrderUnits(user))),
    'purchaseArrivalDetail/createByPurchaseOrder': change((arrival, { purchaseArrivalDetailInfoVOS: lines = [] }: SentArrival) =>
      takeLines(arrival, lines, (_, source) => book.openOf(source)),
    ),
    'purchaseArrivalDetail/{id}': ({ id }: { id: string }) => {
      const arrival = arrivals.find(({ lines }) => lines.some(line => line.id === id))
      if (!arrival) return refuse(404, '到货明细不存在')
      if (arrival.status !== 'newing') return refuse(400, '到货单已送货，不能删除')
      arrival.lines = arrival.lines.filter(line => line.id !== id)
      return envelope({ code: 200, msg: '删除成功', data: null })
    },
    'purchaseArrival/updateArrivalAndDetail': save,
    'purchaseArrival/createArrival': saveByHand,
    'purchaseArrival/createSourcePurchaseArrival': saveByHand,
    'purchaseArrival/updateHandArrivalAndDetail': saveByHand,

    'purchaseArrival/getCensorshipInfo': (numbers: string[], { user }) =>
      arrivals.filter(({ arrivalNo }) => numbers.includes(arrivalNo)).flatMap(arrival => inspectionView(arrival, user)),
    'purchaseArrival/censorshipArrivalDetail': (
      sent: { id: string; arrivalNo: string; currentQuantity: number | string }[],
      { user },
    ) => {
      const found = sent.map(({ id, arrivalNo, currentQuantity }) => {
        const arrival = byNumber(arrivalNo)
        return {
          arrival,
          line: arrival && book.toInspect(arrival).find(line => line.id === id),
          quantity: Number(currentQuantity),
        }
      })
      if (found.some(({ line, quantity }) => !line || !(quantity > 0) || quantity > round(line.arrived - line.inspected)))
        return refuse(400, '送检数量超出到货数量，请刷新')
      for (const { arrival, line, quantity } of found) book.inspect(user, arrival!, line!, quantity)
      return undefined
    },

    // What the people of a supplier see and announce.
    'basic/getAsnCode': () => factory.newNumber('SH'),
    'purchaseArrival/whetherVendorUser': () => ({
      vendorCode: ownVendor.vendorCode,
      vendorName: ownVendor.vendorName,
      storageCode: 'W101',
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
      if (sent.arrivalNo && byNumber(sent.arrivalNo)) return refuse(400, `送货单${sent.arrivalNo}已存在`)
      const { id, arrivalNo, shipDate } = add({ ...headOf(sent), bySupplier: true })
      return { id, arrivalNo, shipDate }
    },
    'purchaseArrival/vendor/{arrivalNo}': change(arrival => views.arrivalHead(arrival)),
    'purchaseArrivalDetail/getList': change((arrival, _, { user }) => {
      const list = arrival.lines.map(line => views.arrivalLine(line, arrival, countsInOrderUnits(user)))
      return { list, total: list.length }
    }),
    'purchaseArrival/vendor/createByPurchaseOrder': change((arrival, { purchaseArrivalDetailInfoVOS: lines = [] }: SentArrival) =>
      takeLines(arrival, lines, () => 0),
    ),
    'purchaseArrival/vendor/updateArrivalAndDetail': save,
    'common/queryTaskCheckoutId/{inspectionNo}': ({ inspectionNo }: { inspectionNo: string }, { user }) => ({
      // The inspections of these editions stand in another book. They only have to know that there is one.
      id: factory.inspections.idOf(user, inspectionNo) ?? (countsInOrderUnits(user) ? inspectionNo : null),
    }),

    'basic/getNewDate': () => timeText(),
    'purchaseOrderDetail/purchugGetList': (query: LineQuery, { user }) => {
      const { list, total } = pageOfRows(shownLines(linesFor(query, views.lines()), user), query)
      return { list, total: accountOf(user).account === 'arvelin' ? total : { total } }
    },
    'purchaseOrderDetail/vendorQueryOrder': (query: LineQuery, { user }) => {
      const own = placed().filter(({ order }) => order.vendorCode === ownVendor.vendorCode)
      return pageOfRows(shownLines(linesFor(query, own), user), query)
    },
    'purchaseOrderDetail/batchConfirm': (sent: { detailId: string; orderNo: string }[]) => {
      const found = sent.map(({ detailId }) => views.lines().find(({ id }) => id === detailId))
      if (!found.length || found.some(line => line?.order.status !== 'purchaseing' || line.confirm !== 'N'))
        return refuse(400, '订单行状态已变化，请刷新')
      for (const line of found) line!.confirm = 'Y'
      return envelope({ code: 200, msg: `已确认${found.length}条订单`, data: null })
    },
    'purchaseOrder/getList': (query: LineQuery) => {
      const { status, segment3, orderDateRangeList, searchKey = '' } = query
      const found = orders.filter(
        order =>
          (!status || order.status === status) &&
          (!segment3 || order.segment3 === segment3) &&
          within(order.orderDate, orderDateRangeList) &&
          order.orderNo.includes(searchKey),
      )
      return pageOfRows(found.map(views.order), query)
    },
    // The receipts of a delivery name an order of their own.
    'purchaseOrder/{id}': ({ id }: { id: string }) => views.order(orders.find(order => order.id === id) ?? orders[0]),
    'purchaseOrder/batchAgreeToPurchase': (sent: { id: string }[]) => {
      const found = sent.map(({ id }) => orders.find(order => order.id === id))
      if (!found.length || found.some(order => order?.status !== 'checking')) return refuse(400, '订单状态已变化，请刷新')
      for (const order of found) order!.status = 'purchaseing'
      return envelope({ code: 200, msg: `已同意${found.length}张采购订单`, data: null })
    },
    'purchasePower/havePermission/{userId}': () => ({ purchaseOrderApprove: true }),

    ...orderForm(factory, orders, views),

    // What the forms are filled in with.
    purchasePower: () => ({ overCharge: 'Y', autoBatchNo: 1 }),
    'basic/getStorageCategoryList': () => storages,
    'basic/getStorageCategoryListNoOut': () => storages.filter(({ storageName }) => storageName !== '外协仓'),
    'basic/getVendorList': () => vendors,
    'basic/getVendorStorageList': () => vendors,
    'basic/queryAllList': () => factory.people.map(({ id, realName }) => ({ userCode: id, userName: realName })),
    'basic/getUnitList': () => [...new Set(materials.map(({ unitName }) => unitName))].map(unitCode => ({ unitCode })),
    'common/queryVendorPinyinPage': ({ vendorNamePinyin = '', ...page }: { vendorNamePinyin?: string; pageSize: number }) =>
      pageOfRows(
        vendors.filter(({ vendorName }) => vendorName.includes(vendorNamePinyin)),
        page,
      ),
    'basic/queryItemPage': ({ searchKey = '', vendorCode, ...page }: Page & { searchKey?: string; vendorCode?: string }) =>
      pageOfRows(
        materials
          .filter(
            ({ materialNo, modelName, modelSpec }) =>
              (!vendorCode || materialNo in (prices[vendorCode] ?? {})) &&
              [materialNo, modelName, modelSpec].some(text => text.includes(searchKey)),
          )
          .map(({ materialNo }) => (vendorCode ? soldItem(materialNo, vendorCode) : boughtItem(materialNo))),
        page,
      ),
    'purchasePrice/getPrice': ({ vendorCode }: { vendorCode: string }) => ({
      purchasePriceDetailForms: priceList(vendorCode),
      newestPriceItemList: [],
    }),
    queryWorkOrderList: ({ keyword = '', ...page }: { keyword?: string; pageNo: number; pageSize: number }) => {
      const lines = salesLines.map(line => ({ ...line, omProductspecification: materialOf(line.omProductmodel)!.modelSpec }))
      return pageOf(
        lines.filter(line =>
          [line.omProductname, line.omProductmodel, line.omProductspecification].some(text => text.includes(keyword)),
        ),
        page,
      )
    },
    'basic/queryProductByCode': ({ materialNo }: { materialNo: string }) =>
      materialOf(materialNo) ? { ...boughtItem(materialNo), ...itemFields(materialNo) } : undefined,
    'common/getSerialApi': ({ num, serialCode }: { num: number; serialCode: string }) =>
      Array.from({ length: num }, () => factory.newNumber(serialCode === 'SG01' ? 'SG' : 'P')),
    'propertyItem/queryList': ({ itemCode }: { itemCode: string }) =>
      isKeptByBatches(itemCode)
        ? [
            { projectCode: 'FURNACE', projectName: '炉号', projectType: 1, emptyMark: '0', enumMark: 0 },
            { projectCode: 'WEIGHT', projectName: '单重', projectType: 2, emptyMark: '1', enumMark: 0 },
            {
              projectCode: 'GRADE',
              projectName: '等级',
              projectType: 1,
              emptyMark: '1',
              enumMark: 1,
              labels: ['一级品', '二级品'].map((label, at) => ({ label, value: String(at + 1) })),
            },
          ]
        : [],
    'purchaseArrival/queryTemplateList': ({ scenesMark }: { scenesMark: string }) =>
      scenesMark.includes('供应商')
        ? [{ templateCode: 'SH-A4', templateName: '送货单 A4' }]
        : [
            { templateCode: 'PC-60', templateName: '批次标签 60×40' },
            { templateCode: 'PC-100', templateName: '批次标签 100×80' },
          ],
  }
}
