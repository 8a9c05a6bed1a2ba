/*
 * Works out the fields a screen would get from the page before it, by looking up real records in
 * the embedded backend. givenFields builds a table from address endings to functions, adds the
 * entries of the inspection and purchasing modules, and returns a finder that runs the first entry
 * whose ending fits. The small functions above the table chain calls: one finds a list record, the
 * next uses its id or number to ask for its lines. Nothing is remembered between calls, so a
 * lookup sees the backend as it is at that moment.
 */
import { givenInspections } from './givenInspections'
import { givenPurchases } from './givenPurchases'

/**
 * Records stay untyped here, so a misspelt field name passes the compiler and arrives at the
 * screen as undefined.
 */
type Fields = Record<string, unknown>

/** Asks a service of the embedded backend, and gives the data of its answer. */
export type Ask = (ending: string, question: Fields) => Promise<unknown>

/** What the pages before hand to a screen that shows a record: taken from the lists in which the user finds it. */
export function givenFields(ask: Ask) {
  /** The first record of an answer, or of a list in it. */
  async function first(ending: string, question: Fields = {}, list = 'list') {
    // The question is spread last, so a caller can replace the paging defaults: { pageSize: 50 }
    // would win over 10, while the empty keyWord and pageNo 1 stay.
    const data = (await ask(ending, { keyWord: '', pageNo: 1, pageSize: 10, ...question })) as Fields | Fields[]
    // Some services answer with a bare array, others with an object that holds the array under a
    // name, which is "list" unless the caller says otherwise. An empty array gives undefined
    // rather than an error. Entries that read a property of the record then throw, while those
    // that pass it on whole hand over an undefined item.
    const [record] = Array.isArray(data) ? data : (data[list] as Fields[])
    return record
  }

  // Shared by receipts and deliveries, so that the record found still has work left to do.
  const waiting = { statusList: ['todo', 'partial'] }
  const receipt = () => first('stock-in/list-stock-in', { type: 'PURCHASE_IN', ...waiting })
  // Takes two calls, because the lines are asked for by the id of a receipt. The first line
  // belongs to the same receipt that toReceipt hands over, as long as the list does not change in
  // between.
  const receiptLine = async () => first('stock-in/get-stock-in-pending-work', { id: (await receipt()).id })
  const delivery = () => first('stock-out/query-sale-delivery-list', waiting)
  // The lines of a delivery are found by its stockOutNo, not its id, and stand in the answer under
  // their own name, hence the third argument.
  const deliveryLine = async () =>
    first('stock-out/query-work-info', { stockOutNo: (await delivery()).stockOutNo }, 'stockOutWorkDetailVoList')
  const take = () => first('inventoryTask/queryInventoryToList', { statusList: ['check'] })
  // Asks again for the first stocktaking in status "check", then takes the first row of its
  // detailList.
  const takeLine = async () => first('inventoryTask/queryInventoryById', { id: (await take()).id }, 'detailList')
  const stock = () => first('shelf-stock/list-shelf-stock-page', { queryModel: 1 })
  /** A batch of numbered pieces. */
  const batch = () => first('shelf-model/list-shelf-model-page', { queryModel: 2, exactMaterialNo: 'M-2003' })

  // The type repeats the one that receipt() filters by, so change both together.
  const toReceipt = async () => ({ item: await receipt(), type: 'PURCHASE_IN' })
  const toDelivery = async () => ({ item: await delivery(), type: 'shipment', status: 'N' })
  const toMove = async () => ({ moveNo: (await first('stock-move/getStockMoveList')).moveNo })
  // The stock record names its place factoryCode and warehouseCode, but this item carries them as
  // outFactoryCode and outWarehouseCode. Only these two fields are passed on.
  const toStock = async () => {
    const { factoryCode: outFactoryCode, warehouseCode: outWarehouseCode } = await stock()
    return { item: { outFactoryCode, outWarehouseCode } }
  }
  // Returns the bare id object. The entry for takeTock_G3/modify wraps this same object as its
  // item, so that item holds nothing but the id.
  const toTake = async () => ({ id: (await take()).id })
  // Sends only the paging defaults. The entry for chooseMaterial also goes through here and takes
  // the productCode of the order.
  const toOrder = async () => ({ item: await first('work-procedure/getPageInfo') })

  const withBadProducts = async () => (await first('vqlqr/app/v1.0/InspectionPoorHandle/getPoorHandleList')).id

  /** One of the lists behind the figures of a month. */
  const toList = (type: string) => async () => ({ params: { year: '2024', month: '6' }, type })

  // The values are functions, so building the table asks the backend nothing; only the entry that
  // is picked makes calls. Key order matters, since the lookup takes the first ending that fits,
  // and a key written twice keeps its first place but takes the last value.
  const byEnding: Record<string, () => Promise<Fields>> = {
    'approval/details/index': async () => ({
      processInstanceId: (await first('portal/workflow/queryTaskList', { type: '0', keyword: '质量' })).processInstanceId,
    }),

    ...(givenInspections(ask) as Record<string, () => Promise<Fields>>),
    ...givenPurchases(ask),

    'stockMove/editForm': toMove,
    'stockMove/moveDetail': toMove,
    'stockMove/selectItem': toStock,
    'stockMove_G3/moveDetail': toMove,
    'stockMove_G3/selectItem': toStock,
    'takeTock_G3/selectItem': toStock,

    'stockCheck/serial': async () => ({ item: await stock() }),
    'stockCheck/serialNoDetail': async () => ({ item: await batch() }),
    'stockCheck_G3/serialNoDetail': async () => ({ item: await batch() }),

    'takeTock/modify': toTake,
    'takeTock/detail': toTake,
    'takeTock_G3/modify': async () => ({ item: await toTake(), type: 'TAKE_TOCK' }),
    'batchNumber/inventoryBatchNum': async () => ({ item: { ...(await takeLine()), batchNoList: [await batch()] } }),
    'serial/inventorySerial': async () => ({ flag: 1, item: await batch() }),

    'shipment/modify': toDelivery,
    'shipment/detail': toDelivery,
    'shipment_G3/modify': async () => {
      // Leaves out the status that toDelivery adds, so unlike shipment/modify this screen gets
      // only item and type.
      const { item, type } = await toDelivery()
      // The two default codes come after the spread and so replace values of the same name in the
      // delivery.
      return { item: { ...item, defaultFacCode: 'F1', defaultWarehouseCode: 'W102' }, type }
    },
    'shipment_G3/detail': toDelivery,
    'producePicking_G3/detail': toDelivery,
    'outsourceReceive_G3/detail': toDelivery,
    'outSourceIssue_G3/detail': toDelivery,
    'purchaseOut_G3/detail': toDelivery,
    'scrapOut_G3/detail': toDelivery,
    'allotStockOut_G3/detail': toDelivery,
    'shipment/hand': async () => ({ materialDetail: await deliveryLine() }),
    'otherStock/detail': async () => ({ stockOutNo: (await first('stock-out/query-other-out-list')).stockOutNo }),
    'batchNumber/batchnumber': async () => ({ opt: await deliveryLine() }),
    'serial/serialOut': async () => ({ flag: 1, opt: await batch() }),
    'selectBatchNo/index': async () => ({ params: await batch() }),

    'purchase/modify': toReceipt,
    'purchase/detail': toReceipt,
    'receive/detail': toReceipt,
    'purchase_G3/modify': toReceipt,
    'purchase_G3/detail': toReceipt,
    'scrap_G3/detail': toReceipt,
    'produce_G3/detail': toReceipt,
    'purchase_G3/selectStockInList': async () => ({ barcode: (await receipt()).stockInNo }),
    'batchNumber/modifyBatchNum': async () => ({
      pageType: 'PURCHASE_IN',
      item: { ...(await receiptLine()), batchNoStockVOList: [await batch()] },
    }),
    'serial/serial': async () => ({ flag: 1, opt: await batch() }),
    'selectMaterial/index': async () => ({ type: 'OTHER_IN' }),

    'work-procedure/detail': toOrder,
    'work-procedure/addOrEdit': toOrder,
    'work-procedure/issueMaterials': toOrder,
    'work-procedure/ReceivingMaterials': toOrder,
    'work-procedure/chooseVendor': toOrder,
    'work-procedure/chooseMaterial': async () => ({ itemCode: (await toOrder()).item.productCode }),
    'work-procedure/chooseBatchNo': async () => {
      // The batch calls its material materialNo, while itemObj carries the same value as itemCode.
      const { materialNo: itemCode, factoryCode, warehouseCode } = await batch()
      return { itemObj: { itemCode, factoryCode, warehouseCode } }
    },

    'pdfView/index': async () => ({ id: '/backend/files/qr/web/file/downloadFile?filePath=/uploads/report.pdf' }),

    'safety_check/detail': async () => ({ id: (await first('yscm/web/record/page')).id }),
    'safety_check/select_address': async () => ({ pageType: '1', facCode: 'F1' }),

    'badHandle/detail': async () => ({ id: await withBadProducts(), isEdit: 'true' }),
    'handleBad/detail': async () => ({ id: await withBadProducts(), count: 3, isComplete: 'false', readonly: 'false' }),
    'quality/detailEdit/detail': async () => ({ id: await withBadProducts(), isEdit: 'true' }),
    'inspectTaskAssign/detail': async () => ({ id: await withBadProducts() }),
    'addTask/index': async () => ({ performType: 'productionCheck' }),

    'components/unPaymentAmount': toList('unReceiveNum'),
    'components/amountReceivable': toList('overdueUnpaidAmount'),
    'components/inventoryFundInfo': toList('stockAmount'),
    'components/productionOverdue': toList('scrappedRate'),
    'components/qualityProcess': toList('productNum_1'),
  }

  // Errors of the backend calls pass through to the caller, so a failed lookup is not mistaken for
  // a screen without fields.
  return async (address: string): Promise<Fields> => {
    // The slash in front makes the match start at a whole path segment. An address ending in
    // /stockMove_G3/moveDetail fits the key stockMove_G3/moveDetail but not stockMove/moveDetail.
    const ending = Object.keys(byEnding).find(known => address.endsWith(`/${known}`))
    // An address that no key fits gets an empty object, so a forgotten entry shows up only in how
    // the screen behaves.
    return ending ? byEnding[ending]() : {}
  }
}
