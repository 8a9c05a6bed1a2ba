import type { Ids } from '../ids'
import { timeText } from '../records'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { progress, round, type Quantity } from './quantities'
import type { ReceiptEntry } from './receiptEntries'
import type { Stock } from './stock'

export interface ReceiptBatch {
  id: string
  /** Without one it stands for goods that have none. */
  batchNo: string
  quantity: Quantity
  /** Where an earlier visit put it. */
  shelf?: PlaceCodes & { id: string }
  serials: { id: string; serialNo: string }[]
}

export interface ReceiptLine {
  id: string
  materialNo: string
  wanted: number
  received: number
  currentQuantity: Quantity
  batches: ReceiptBatch[]
  /** What the newer warehouse keeps until it is posted. */
  entries?: ReceiptEntry[]
  /** What has come in, for the details of the document. */
  stored: { batchNo: string; quantity: number; serials: string[]; place: PlaceCodes }[]
  /** What was entered where the document was written by hand. */
  entered?: { batchNo?: string; sourceDetailId?: string }
}

/** A document by which goods come in. */
export interface Receipt {
  id: string
  stockInNo: string
  type: string
  status: string
  materialProperties: string
  billDate: string
  partner: string
  /** A carrier of goods that waits to be unloaded. */
  holderCode?: string
  head?: object
  lines: ReceiptLine[]
  /** Whoever gives the goods back learns how far they are. */
  settled?: () => void
}

const prefixes: Record<string, string> = { PURCHASE_IN: 'CG', PRODUCTION_IN: 'SC', OTHER_IN: 'QR' }

/** The documents of the factory by which goods come in, and what is booked with them. */
export function createReceipts(stock: Stock, { newId, newNumber }: Ids) {
  const receipts: Receipt[] = []
  const line = (materialNo: string, wanted: number, received = 0): ReceiptLine => ({
    id: newId('stockInDetail'),
    materialNo,
    wanted,
    received,
    currentQuantity: round(wanted - received),
    batches: [],
    stored: [],
  })

  function add(type: string, lines: [materialNo: string, wanted: number, received?: number][], more: Partial<Receipt> = {}) {
    const receipt: Receipt = {
      id: newId('stockIn'),
      stockInNo: newNumber(prefixes[type] ?? 'RK'),
      type,
      status: progress(lines.map(([, wanted, received = 0]) => [wanted, received])),
      materialProperties: 'OWN',
      billDate: timeText().slice(0, 10),
      partner: '',
      lines: lines.map(given => line(...given)),
      ...more,
    }
    receipts.unshift(receipt)
    return receipt
  }

  /** Puts goods away. Those without a batch number are kept under that of their document. */
  function put(
    receipt: Receipt,
    to: ReceiptLine,
    place: PlaceCodes,
    batch: Pick<ReceiptBatch, 'batchNo' | 'quantity' | 'serials'>,
  ) {
    const batchNo = batch.batchNo || receipt.stockInNo
    const quantity = Number(batch.quantity)
    const serials = batch.serials.map(({ serialNo }) => serialNo)
    const supplierName = receipt.type === 'PURCHASE_IN' ? receipt.partner : ''
    stock.put(place, to.materialNo, batchNo, quantity, { serials, supplierName })
    to.stored.push({ batchNo, quantity, serials, place: placeCodes(place) })
    to.received = round(to.received + quantity)
    to.currentQuantity = Math.max(0, round(to.wanted - to.received))
  }

  /** Takes back what was put away. False: some of it has left meanwhile. */
  function cancel(receipt: Receipt): boolean {
    const taken = receipt.lines.flatMap(({ materialNo, stored }) =>
      stored.map(({ place, batchNo, quantity, serials }) => ({
        record: stock.at(place).find(record => record.materialNo === materialNo && record.batchNo === batchNo),
        quantity,
        serials,
      })),
    )
    if (taken.some(({ record, quantity }) => !record || stock.available(record) < quantity)) return false
    for (const { record, quantity, serials } of taken) {
      record!.quantity = round(record!.quantity - quantity)
      record!.serials = record!.serials.filter(serialNo => !serials.includes(serialNo))
    }
    for (const entry of receipt.lines) Object.assign(entry, { received: 0, currentQuantity: entry.wanted, stored: [] })
    settle(receipt)
    return true
  }

  function settle(receipt: Receipt) {
    receipt.status = progress(receipt.lines.map(({ wanted, received }) => [wanted, received]))
    receipt.settled?.()
  }

  /** A first put-away at that place is proposed, in one batch where it has a number. */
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
  const planned = add('PURCHASE_IN', [['M-2004', 6]], { partner: '嘉兴电气有限公司' })
  propose(planned, { factoryCode: 'F1', warehouseCode: 'W101' }, 'JX-2612')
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
  // These are the first ones. What is added from now on stands above them.
  receipts.reverse().forEach((receipt, at) => (receipt.billDate = timeText(at * 15).slice(0, 10)))

  return {
    receipts,
    add,
    line,
    propose,
    put,
    cancel,
    settle,
    find: (id: string) => receipts.find(receipt => receipt.id === id),
    /** The lines by which a workshop gives back, or wants to, what it was issued with that one. */
    returnsOf: (issued: { id: string }, besides?: Receipt) =>
      receipts
        .filter(receipt => receipt !== besides && !['draft', 'close'].includes(receipt.status))
        .flatMap(({ lines }) => lines.filter(({ entered }) => entered?.sourceDetailId === issued.id)),
  }
}

export type Receipts = ReturnType<typeof createReceipts>
