/*
 * Answers the requests about outsourcing orders: drafting and submitting them, issuing material,
 * receiving goods and passing them on to the next process. The handlers share one array of orders,
 * and each order collects its own issues and receipts. Issues from the warehouse and receipts of a
 * material also change the stock. After an issue or a receipt the status is derived again from the
 * summed quantities, '999' or '6' for issues and '7' or '8' for receipts.
 */
import type { IssueEntry, IssueLine, OutsourcingIssue, ReceiptLine, StoragePlace } from '@/pages/arvelin/outsourcing/records'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { categoryName, materialOf, materials, type Material } from '../../warehouse/materials'
import { factories, treeOf, type PlaceCodes } from '../../warehouse/places'
import { boms, firstOrders, processes, statusNames, vendors, type Order } from './orders'

type Page = { pageNo: number; pageSize: number }
type StockQuery = PlaceCodes & { materialNo: string; batchNo?: string }
/**
 * The filters arrive as text, and an empty one means that it is not set.
 */
type Filters = Page &
  Record<'keyWord' | 'outsourceSupplierNo' | 'processType' | 'receiptStatus' | 'startTime' | 'endTime', string>

type PlaceBody = Partial<StoragePlace>
type Issue = IssueLine & Partial<IssueEntry & StoragePlace> & Pick<OutsourcingIssue, 'workOrderId' | 'productDetailId'>
interface Receipt {
  outsourceWorkId: string
  receiveDetailList: (ReceiptLine & PlaceBody & { outsourceWorkProductDetailId: string })[]
}

/**
 * Translates the place names of the forms into those of the stock: the area becomes
 * `shelfAreaCode` and the space `shelfCode`. Codes that are undefined become empty strings.
 */
const placeOf = ({ factoryCode = '', warehouseCode = '', warehouseAreaCode = '', warehouseSpaceCode = '' }: PlaceBody) => ({
  factoryCode,
  warehouseCode,
  shelfAreaCode: warehouseAreaCode,
  shelfCode: warehouseSpaceCode,
})

/** Adds the warehouse to a receipt line that has none: the first one of the factory. */
function withWarehouse<Line extends PlaceBody>(line: Line): Line {
  if (line.warehouseCode) return line
  // An unknown or missing factory code falls back to the first factory. The factory must have at
  // least one warehouse, as the first one is read without a check.
  const factory = factories.find(({ code }) => code === line.factoryCode) ?? factories[0]
  const [warehouse] = factory.below
  const place = { factoryCode: factory.code, factoryName: factory.name, warehouseCode: warehouse.code }
  return { ...line, ...place, warehouseName: warehouse.name }
}

/**
 * Spreads the vendors over the materials by position, so a material keeps its vendor between
 * calls. With three vendors the material at index 4 gets vendor 1. The material must be in
 * `materials`, otherwise the result is undefined.
 */
const vendorOf = ({ materialNo }: Material) =>
  vendors[materials.findIndex(entry => entry.materialNo === materialNo) % vendors.length]
/**
 * Turns the stored fraction into a percentage, so 0.03 becomes 3. A missing or unknown process
 * counts as no loss.
 */
const lossPercentage = (processCode?: string) => 100 * (processes.find(entry => entry.processCode === processCode)?.lossRate ?? 0)

/**
 * Form quantities may be text, so they are converted before adding: '3' and 2 give 5, where plain
 * `+` would join them to '032'. An empty list gives 0.
 */
const sumOf = <Line>(lines: Line[], value: (line: Line) => unknown) => lines.reduce((sum, line) => sum + Number(value(line)), 0)
const issuedOf = ({ issues }: Order) => sumOf(issues, line => line.sendNumApply)
/**
 * Counts in main units, whatever unit the order uses; `receivedUnitsOf` is the one to compare with
 * the ordered quantity.
 */
const receivedOf = ({ receipts }: Order) => sumOf(receipts, line => line.receiveNumApply)
/** Received quantity in the unit of the order: packets if they were counted, else main units. */
const receivedUnitsOf = ({ byPacket, receipts }: Order) =>
  sumOf(receipts, line => (byPacket && Number(line.unitNum)) || line.receiveNumApply)

export const outsourcing: Trade = ({ links, salesLines, stock, newId, newNumber, keyOf }) => {
  links.push({ module: 'sto', name: '委外加工', links: [['无工单委外', 'work-procedure/index', 'arvelin', 'arvelin-b']] })
  const orders = firstOrders()
  const findOrder = (id: string) => orders.find(({ workOrderId }) => workOrderId === id)
  // Issues and receipts are blanked here; the detail request adds them again under the names its
  // page reads.
  const orderView = (order: Order) => ({
    ...order,
    issues: undefined,
    receipts: undefined,
    receiptStatusStr: statusNames[order.receiptStatus],
  })

  function save(body: Order, receiptStatus: string) {
    const storedOrder = body.workOrderId ? findOrder(body.workOrderId) : undefined
    // Status '1' is the draft, the one state in which an order can still be edited.
    if (storedOrder && storedOrder.receiptStatus !== '1') return refuse(400, '已提交的委外单不能修改')
    // The status comes last so that one in the body cannot win. `void` makes the result undefined,
    // which callers treat as success.
    if (storedOrder) return void Object.assign(storedOrder, body, { receiptStatus })
    const numbers = { workOrderId: newId('outsourcing'), outsourceWorkNo: newNumber('WW') }
    // The new id and number follow the body and overwrite the empty ones of the form. Adding at
    // the front lists the newest order first.
    orders.unshift({ ...body, ...numbers, issues: [], receipts: [], receiptStatus })
  }

  // An unknown id is skipped without an error, because the status is then written to a throwaway
  // object.
  const setStatus = (ids: string[], receiptStatus: string) =>
    ids.forEach(id => Object.assign(findOrder(id) ?? {}, { receiptStatus }))

  /** Id of the only product line of an order. */
  const productLineIdOf = (workOrderId: string) => keyOf('outsourcingProduct', workOrderId)

  function issue(body: Issue) {
    const order = findOrder(body.workOrderId)
    // The line id is not stored with the order but computed again, so `keyOf` must return the same
    // id for the same order each time.
    if (!order || body.productDetailId !== productLineIdOf(order.workOrderId)) return refuse(404, '委外单不存在')
    // Type 1 takes the material from the warehouse. Other types are recorded on the order without
    // touching the stock.
    if (Number(body.sendType) === 1) {
      const materialStock = stock.at(placeOf(body)).filter(record => record.materialNo === body.outsourceMaterialCode)
      // Without a batch number the quantity may come from any batch of the material at that place.
      const batchStock = body.batchNo ? materialStock.filter(record => record.batchNo === body.batchNo) : materialStock
      // Has to happen before the issue is recorded, so that a shortage leaves the order unchanged.
      if (!stock.take(batchStock, Number(body.sendNumApply))) return refuse(400, '可用库存不足')
    }
    order.issues.push({ ...body, submitTime: timeText() })
    // For an order of 100, an issue of 60 gives '999', and another 40 completes it with '6'.
    // Issuing more than ordered also gives '6'.
    order.receiptStatus = issuedOf(order) < Number(order.outsourceNum) ? '999' : '6'
  }

  // Uses the first receipt line, since an order has a single product line. An empty list leaves
  // `body` undefined and ends in the refusal below.
  function receive({ outsourceWorkId, receiveDetailList: [body] }: Receipt) {
    const order = findOrder(outsourceWorkId)
    if (!order || body?.outsourceWorkProductDetailId !== productLineIdOf(outsourceWorkId)) return refuse(404, '委外单不存在')
    const output = order.outsourceMaterialCode
    // The batch number is settled once here, so that the stock and the receipt carry the same one.
    // A warehouse is filled in just for goods that go to stock.
    const line = { ...(output ? withWarehouse(body) : body), batchNo: body.batchNo || newNumber('W') }
    const { outsourceSupplier: supplierName } = order
    // An order without a material code brings nothing into stock; its receipt is still recorded
    // and counted.
    if (output) stock.put(placeOf(line), output, line.batchNo, Number(line.receiveNumApply), { supplierName })
    order.receipts.push({ ...line, outsourceMaterialName: order.outsourceMaterialName, submitTime: timeText() })
    // For 40 ordered packets, a receipt of 10 main units in 40 packets gives '8'. If the packets
    // are missing or 0, the 10 main units are counted and the result is '7'.
    order.receiptStatus = receivedUnitsOf(order) < Number(order.outsourceNum) ? '7' : '8'
  }

  /** Receives the goods, and creates an order for the next process for each vendor. */
  function receiveAndContinue(body: Order & { outsourceReceiveVo: Receipt; outsourceWorkDetailList: Partial<Order>[] }) {
    const { outsourceReceiveVo, outsourceWorkDetailList, ...next } = body
    const fault = receive(outsourceReceiveVo)
    // A refused receipt stops here, so no orders for the next process are created.
    if (fault) return fault
    // The empty id makes `save` create an order instead of changing the current one. Fields of the
    // line win over the common ones. The new orders start at '6', the status of a fully issued
    // order, so they need no issue before goods are received.
    for (const line of outsourceWorkDetailList) save({ ...next, ...line, workOrderId: '' } as Order, '6')
  }

  // Part of a batch number is enough here, and an empty one matches all batches, while `issue`
  // wants the exact number.
  const stockAt = ({ materialNo, batchNo = '', ...place }: StockQuery) =>
    stock.at(place).filter(record => record.materialNo === materialNo && record.batchNo.includes(batchNo))

  const item = (material: Material, processCode?: string) => ({
    itemCode: material.materialNo,
    itemName: material.modelName,
    itemSpec: material.modelSpec,
    unitCode: material.unitName,
    vendorCode: vendorOf(material).value,
    vendorName: vendorOf(material).label,
    lossRate: lossPercentage(processCode),
    itemTypeName: categoryName(material.category),
    filelist: [{ thumbnailUrlForApp: 'product.png' }],
  })

  const replies: ReturnType<Trade> = {
    // Without a start time the end time is ignored as well. The filters left in the rest object
    // are compared with the order field of the same name, so a new filter must be named like its
    // field or be taken out first.
    getPageInfo: ({ keyWord, startTime, endTime, pageNo, pageSize, ...filters }: Filters) =>
      pageOf(
        orders
          .filter(
            order =>
              (order.outsourceWorkNo.includes(keyWord) || order.productName.includes(keyWord)) &&
              (!startTime || (order.receiptDate >= startTime && order.receiptDate <= endTime)) &&
              Object.entries(filters).every(([field, value]) => !value || order[field as keyof Order] === value),
          )
          .map(orderView),
        { pageNo, pageSize },
      ),
    deleteBatchWork: (ids: string[]) => {
      // Replaces the contents in place, as the other handlers hold on to this array. The orders to
      // keep are collected before `splice` empties it.
      orders.splice(0, Infinity, ...orders.filter(({ workOrderId }) => !ids.includes(workOrderId)))
    },
    closeOffBatchWork: ({ ids }: { ids: string[] }) => setStatus(ids, '2'),
    auditBatchWork: ({ ids }: { ids: string[] }) => setStatus(ids, '4'),

    // The id must belong to an existing order: `!` checks nothing, and `orderView` would throw on
    // undefined.
    queryNoOrderWorkInfo: ({ id }: { id: string }) => orderView(findOrder(id)!),
    saveNoOrderWork: (body: Order) => save(body, '1'),
    // Status '3' closes the order for editing, because `save` changes drafts alone.
    submitNoOrderWork: (body: Order) => save(body, '3'),
    queryInfoForNoOrder: ({ id }: { id: string }) => {
      // The issues are split by the same test as in `issue`: type 1 came from the warehouse, and
      // the others are listed as sent by the supplier.
      const order = findOrder(id)!
      return {
        ...orderView(order),
        sendDetailByStockList: order.issues.filter(line => Number(line.sendType) === 1),
        sendDetailBySourceSupplierList: order.issues.filter(line => Number(line.sendType) !== 1),
        receiveDetailList: order.receipts,
      }
    },

    queryNoOrderWorkInfoAndSendDetail: ({ id }: { id: string }) => {
      const { workOrderId, byPacket, issues } = findOrder(id)!
      return { workOrderId, productDetailId: productLineIdOf(workOrderId), byPacket, sendType: null, sendDetails: issues }
    },
    findProductAvailableQuantity: (query: StockQuery) => sumOf(stockAt(query), stock.available),
    queryBatchNoStorage: (query: StockQuery) =>
      stockAt(query).map(record => ({
        batchNo: record.batchNo,
        grammage: 250,
        availableQuantity: stock.available(record),
        unitNum: stock.available(record) * 4,
        shelfModelId: record.id,
      })),
    sendSaveWorkInfo: issue,

    queryDetailInfoForNoOrder: ({ id }: { id: string }) => {
      const order = findOrder(id)!
      const { unitMeasure } = materialOf(order.productCode)!
      const { outsourceNum } = order
      const receiveNum = receivedOf(order)
      // `receiveNum` is in main units and `unitNumCount` in the unit of the order. The two are
      // equal if the order does not count packets.
      const receivedFields = { receiveNum, unitNumCount: receivedUnitsOf(order) }
      const line = { id: productLineIdOf(id), unitMeasure, outsourceNum, ...receivedFields, receivePrice: 0 }
      // The receipt number is derived from the order number, so it is the same whenever this form
      // is opened for the order. The date is the current day.
      const receipt = { receiveOrderNo: `SL${order.outsourceWorkNo}`, receiptDate: timeText().slice(0, 10) }
      return { ...orderView(order), id, ...receipt, receiveNum, productDetailList: [line] }
    },
    submit: receive,
    submitContinue: receiveAndContinue,

    listOutsourcingProcessByProduct: () =>
      processes.map(({ processName, processCode }) => ({ label: processName, value: processCode })),
    // Returns the processes after the given one. The codes are compared as text, which follows
    // their order just when they have the same length: '9' would come after '10'.
    queryProcessInfoList: ({ operationNo }: { operationNo: string }) =>
      processes.filter(({ processCode }) => processCode > operationNo),
    // Divides the percentage back into a fraction: a process with 3 percent gives 0.03 here, while
    // the item lists return 3.
    getLossRates: (steps: { processCode: string }[]) =>
      steps.map(({ processCode }) => ({ lossRate: lossPercentage(processCode) / 100 })),
    getItemBomListNew: ({ itemCode, processCode }: { itemCode: string; processCode?: string }) =>
      (boms[itemCode] ?? []).map(code => {
        // Renames the item fields to those of a select box and adds a label joined from code and
        // name. The codes in `boms` must exist as materials; an item without an entry there gives
        // an empty list.
        const { itemCode: value, itemName: label, lossRate: lossRatePercent, ...more } = item(materialOf(code)!, processCode)
        return { value, label, labelJoin: `${value}-${label}`, lossRatePercent, ...more }
      }),
    queryListItemInfoPage: (
      query: Partial<Page> & { keyword?: string; categorysCode?: string; itemCodeEq?: string; processCode?: string },
    ) => {
      // Empty defaults match everything, since each text includes and starts with ''. The category
      // is matched by its beginning, so a parent code also finds the categories whose codes extend
      // it.
      const { keyword = '', categorysCode = '', itemCodeEq, processCode } = query
      const matchingMaterials = materials.filter(
        ({ materialNo, modelName, category }) =>
          (materialNo.includes(keyword) || modelName.includes(keyword)) &&
          category.startsWith(categorysCode) &&
          (!itemCodeEq || materialNo === itemCodeEq),
      )
      return pageOf(
        matchingMaterials.map(material => item(material, processCode)),
        query,
      )
    },
    pageListWorkOrderProduct: ({ customKeyword, ...page }: Page & { customKeyword: string }) =>
      pageOf(
        salesLines.filter(line => [line.omOrder, line.omProductname].some(text => text.includes(customKeyword))),
        page,
      ),
    getVendorSelect: ({ vendorName }: { vendorName: string }) => vendors.filter(({ label }) => label.includes(vendorName)),
    getFacSgAll: () => treeOf(factories),
  }
  // The keys above are just the endings of the endpoints: `getPageInfo` is registered as
  // 'work-procedure/getPageInfo'.
  return Object.fromEntries(Object.entries(replies).map(([ending, reply]) => [`work-procedure/${ending}`, reply]))
}
