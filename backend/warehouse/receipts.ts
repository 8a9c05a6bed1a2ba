import type { Ids } from '../ids'
import { timeText } from '../records'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { progress, round, type Quantity } from './quantities'
import type { ReceiptEntry } from './receiptEntries'
import type { Stock } from './stock'

export interface ReceiptBatch {
  id: string
  /** Empty for goods without batch numbers. */
  batchNo: string
  quantity: Quantity
  /** Shelf that was saved with the draft. */
  shelf?: PlaceCodes & { id: string }
  serials: { id: string; serialNo: string }[]
}

export interface ReceiptLine {
  id: string
  materialNo: string
  requestedQuantity: number
  receivedQuantity: number
  currentQuantity: Quantity
  batches: ReceiptBatch[]
  /** Entries that the newer warehouse service stores until they are posted. */
  entries?: ReceiptEntry[]
  /** Batches that were put into stock, as the details of the document show them. */
  storedBatches: { batchNo: string; quantity: number; serials: string[]; place: PlaceCodes }[]
  /** The line as it was entered, if users write the document themselves. */
  enteredFields?: { batchNo?: string; sourceDetailId?: string }
}

/** A stock-in document. */
export interface Receipt {
  id: string
  stockInNo: string
  type: string
  status: string
  materialProperties: string
  billDate: string
  partner: string
  /** Code of a carrier, such as a pallet, whose goods belong to the document. */
  holderCode?: string
  head?: object
  lines: ReceiptLine[]
  /** Called when the status of the document has been updated. */
  onStatusChange?: () => void
}

const prefixes: Record<string, string> = { PURCHASE_IN: 'CG', PRODUCTION_IN: 'SC', OTHER_IN: 'QR' }

/** The stock-in documents of the factory, and their postings. */
export function createReceipts(stock: Stock, { newId, newNumber }: Ids) {
  const receipts: Receipt[] = []
  const line = (materialNo: string, requestedQuantity: number, receivedQuantity = 0): ReceiptLine => ({
    id: newId('stockInDetail'),
    materialNo,
    requestedQuantity,
    receivedQuantity,
    currentQuantity: round(requestedQuantity - receivedQuantity),
    batches: [],
    storedBatches: [],
  })

  function add(type: string, lines: [materialNo: string, requested: number, received?: number][], more: Partial<Receipt> = {}) {
    const receipt: Receipt = {
      id: newId('stockIn'),
      stockInNo: newNumber(prefixes[type] ?? 'RK'),
      type,
      status: progress(lines.map(([, requested, received = 0]) => [requested, received])),
      materialProperties: 'OWN',
      billDate: timeText().slice(0, 10),
      partner: '',
      lines: lines.map(args => line(...args)),
      ...more,
    }
    receipts.unshift(receipt)
    return receipt
  }

  /** Puts goods into stock. Goods without a batch number get the number of the document. */
  function put(
    receipt: Receipt,
    receiptLine: ReceiptLine,
    place: PlaceCodes,
    batch: Pick<ReceiptBatch, 'batchNo' | 'quantity' | 'serials'>,
  ) {
    const batchNo = batch.batchNo || receipt.stockInNo
    const quantity = Number(batch.quantity)
    const serials = batch.serials.map(({ serialNo }) => serialNo)
    const supplierName = receipt.type === 'PURCHASE_IN' ? receipt.partner : ''
    stock.put(place, receiptLine.materialNo, batchNo, quantity, { serials, supplierName })
    receiptLine.storedBatches.push({ batchNo, quantity, serials, place: placeCodes(place) })
    receiptLine.receivedQuantity = round(receiptLine.receivedQuantity + quantity)
    receiptLine.currentQuantity = Math.max(0, round(receiptLine.requestedQuantity - receiptLine.receivedQuantity))
  }

  /** Reverses all postings of a document. Returns false if part of the goods has left stock meanwhile. */
  function cancel(receipt: Receipt): boolean {
    const postedBatches = receipt.lines.flatMap(({ materialNo, storedBatches }) =>
      storedBatches.map(({ place, batchNo, quantity, serials }) => ({
        record: stock.at(place).find(record => record.materialNo === materialNo && record.batchNo === batchNo),
        quantity,
        serials,
      })),
    )
    if (postedBatches.some(({ record, quantity }) => !record || stock.available(record) < quantity)) return false
    for (const { record, quantity, serials } of postedBatches) {
      record!.quantity = round(record!.quantity - quantity)
      record!.serials = record!.serials.filter(serialNo => !serials.includes(serialNo))
    }
    for (const entry of receipt.lines)
      Object.assign(entry, { receivedQuantity: 0, currentQuantity: entry.requestedQuantity, storedBatches: [] })
    settle(receipt)
    return true
  }

  function settle(receipt: Receipt) {
    receipt.status = progress(
      receipt.lines.map(({ requestedQuantity, receivedQuantity }) => [requestedQuantity, receivedQuantity]),
    )
    receipt.onStatusChange?.()
  }

  /** Proposes a place for the lines of a document, as one batch each. */
  function propose({ lines }: Pick<Receipt, 'lines'>, place: Partial<PlaceCodes>, batchNo = '') {
    for (const entry of lines) {
      const shelf = { id: newId('stockInShelf'), ...placeCodes(placeFields(place)) }
      entry.batches.push({ id: newId('batchNoStock'), batchNo, quantity: entry.currentQuantity, shelf, serials: [] })
    }
  }

  add(
    'PURCHASE_IN',
    [
      ['M-2001', 500],
      ['M-2003', 3],
    ],
    { partner: '宁波紧固件有限公司' },
  )
  propose(add('PURCHASE_IN', [['M-1001', 260.5]], { partner: '宝山钢材贸易有限公司', holderCode: 'ZJ-0101' }), {
    factoryCode: 'F1',
    warehouseCode: 'W101',
  })
  add('PURCHASE_IN', [['M-2002', 80, 30]], { partner: '洛阳轴承销售中心', materialProperties: 'CUSTOMER' })
  add('PURCHASE_IN', [['M-1003', 100, 100]], { partner: '南京化工原料厂' })
  add('PURCHASE_IN', [['M-1004', 50]], { partner: '南京化工原料厂', status: 'close' })
  for (const name of ['温州', '台州']) add('PURCHASE_IN', [['M-2004', 6]], { partner: `${name}电气有限公司` })
  const plannedReceipt = add('PURCHASE_IN', [['M-2004', 6]], { partner: '嘉兴电气有限公司' })
  propose(plannedReceipt, { factoryCode: 'F1', warehouseCode: 'W101' }, 'JX-2612')
  const shelf = { factoryCode: 'F1', warehouseCode: 'W102', shelfAreaCode: 'W102-A', shelfCode: 'W102-A-01' }
  propose(add('PRODUCTION_IN', [['M-3002', 40]], { partner: '装配车间' }), shelf)
  add('PRODUCTION_IN', [['M-3001', 2]], { partner: '总装车间' })
  add('PICK_RETURN_IN', [['M-1001', 12.5]], { partner: '宝山钢材贸易有限公司' })
  add('SCRAP_IN', [['M-2001', 20]], { partner: '装配车间' })
  add('OUT_SOURCE_RETURN_IN', [['M-1002', 8]], { partner: '昆山精密加工厂' })
  add('ORDER_RETURN_IN', [['M-3002', 2]], { partner: '宁波港口机械厂' })
  add('OTHER_IN', [['M-2004', 3]])
  add('OTHER_IN', [['M-1004', 5]], { status: 'draft' })
  add('PICK_RETURN_IN', [['M-1001', 6, 6]], { partner: '宝山钢材贸易有限公司' })
  for (const type of ['PRODUCTION_IN', 'SCRAP_IN']) add(type, [['M-3002', 6, 6]], { partner: '装配车间' })
  add('OUT_SOURCE_RETURN_IN', [['M-3002', 6, 6]], { partner: '昆山精密加工厂' })
  add('ORDER_RETURN_IN', [['M-3002', 6, 6]], { partner: '宁波港口机械厂' })
  // Initial documents. Later ones are added above them.
  receipts.reverse().forEach((receipt, at) => (receipt.billDate = timeText(at * 15).slice(0, 10)))

  return {
    receipts,
    add,
    line,
    propose,
    put,
    cancel,
    settle,
    findReceipt: (id: string) => receipts.find(receipt => receipt.id === id),
    /** Lines of submitted returns that refer to an issued line. `except`: a document that is not counted. */
    returnsOf: (issueLine: { id: string }, except?: Receipt) =>
      receipts
        .filter(receipt => receipt !== except && !['draft', 'close'].includes(receipt.status))
        .flatMap(({ lines }) => lines.filter(({ enteredFields }) => enteredFields?.sourceDetailId === issueLine.id)),
  }
}

export type Receipts = ReturnType<typeof createReceipts>
