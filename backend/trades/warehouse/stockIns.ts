/*
 * Lists, edits and posts stock-in receipts, with reply fields that depend on the caller's edition.
 * A line has two kinds of batches: `batches` are entered or planned and can still change, while
 * `storedBatches` are what the details show as received. Drafts, batch numbers and serial numbers
 * go to `batches`; stockInWork and save pass goods to put and then call settle once for the
 * receipt. The handlers change the shared `receipts` array and its objects directly, so the next
 * query sees the result.
 */
import type { BatchNoStockEntry, SerialNoStockEntry, StockInListQuery } from '@/business/warehouse/service'
import { accountOf, type Edition } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { pageOf } from '../../records'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeCodes, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import type { Receipt, ReceiptBatch, ReceiptLine } from '../../warehouse/receipts'
import { auxiliary, warehouseOf } from '../../warehouse/stock'

/**
 * batchNoStockId is null for a batch that is not stored yet; otherwise it must name an existing
 * one.
 */
interface BatchCommand extends PlaceCodes {
  batchNo: string | null
  batchNoStockId: string | null
  quantity: Quantity
}

/**
 * The operationType 'draft' only stores the quantities and batches; other values post them.
 * canEditFlag confirms the question about an unusual warehouse.
 */
interface StockInBody {
  canEditFlag: boolean
  operationType: string
  stockInId: string
  stockInWorkDetailCommandList: {
    stockInDetailId: string
    currentQuantity: Quantity
    batchNoStockCommandList: BatchCommand[]
  }[]
}

/**
 * Rows marked as deleted are sent along and are left out by save. A row with an id keeps it as the
 * id of its line.
 */
interface EnteredLine extends PlaceCodes {
  id?: string | null
  materialNo: string
  applyQuantity: Quantity
  batchNo?: string
  deleted?: boolean
}

interface ReceiptBody extends Partial<PlaceCodes> {
  stockInId?: string
  id?: string
  status: string
  billDate?: string
  materialProperties?: string
  /** "Y": the goods are put into stock at once. */
  requestAutoIn?: 'Y'
  stockInDetailCommandList?: EnteredLine[]
}

/**
 * Field that holds the partner in the reply, by type of receipt. Other types fall back to the
 * supplier, whose field name depends on the edition.
 */
const partnerFields: Record<string, string> = {
  PRODUCTION_IN: 'workshopName',
  SCRAP_IN: 'workshopName',
  ORDER_RETURN_IN: 'customerName',
}
/** Whether the caller uses an edition. The fields of the records differ by edition. */
const isEdition = ({ user }: UserCall, edition: Edition) => accountOf(user).account === edition
const isOpen = ({ status }: Receipt) => status === 'todo' || status === 'partial'
const sum = (batches: { quantity: Quantity }[]) => sumOf(batches, ({ quantity }) => quantity)

export const stockIns: Trade = ({ receipts: receiptStore, stock, newId, newNumber }) => {
  const { receipts, findReceipt, put, settle } = receiptStore
  const lines = () => receipts.flatMap(receipt => receipt.lines)
  // Searches the lines of all receipts, because requests about serial numbers name only the batch.
  const batchOf = (id: string) =>
    lines()
      .flatMap(({ batches }) => batches)
      .find(batch => batch.id === id)
  /** Whether a request refers to a batch that does not exist. */
  const isUnknown = ({ batchNoStockId }: { batchNoStockId: string | null }) => !!batchNoStockId && !batchOf(batchNoStockId)

  // The partner is stored once and gets its key here: workshopName for SCRAP_IN, or supplyName for
  // a purchase seen in lumbrisk. The arrival number of a purchase is derived from its own, so
  // CG26121040 gives DH26121040.
  const receiptView = (
    { id, stockInNo, type, status, materialProperties, billDate, partner, head }: Receipt,
    call: UserCall,
  ) => ({
    ...head,
    id,
    stockInNo,
    type,
    status,
    materialProperties,
    billDate,
    [partnerFields[type] ?? (isEdition(call, 'lumbrisk') ? 'supplyName' : 'supplierName')]: partner,
    ...(type === 'PURCHASE_IN' && { billNo: stockInNo.replace('CG', 'DH') }),
  })

  // The editions express progress differently: with 40 requested and 30 received, lumbrisk gets
  // pendingQuantity 10 and the others get stockInQuantity 30.
  const pendingLine = (receipt: Receipt, line: ReceiptLine, call: UserCall) => {
    const { modelName, modelSpec, unitName } = materialOf(line.materialNo)!
    return {
      stockInId: receipt.id,
      ...(!isEdition(call, 'ostrelk') && { stockInNo: receipt.stockInNo }),
      stockInDetailId: line.id,
      materialNo: line.materialNo,
      modelName,
      modelSpec,
      unitName,
      applyQuantity: line.requestedQuantity,
      ...(isEdition(call, 'lumbrisk')
        ? { pendingQuantity: round(line.requestedQuantity - line.receivedQuantity) }
        : { stockInQuantity: line.receivedQuantity }),
      currentQuantity: line.currentQuantity,
      batchNoStockVOList: line.batches.map(({ id, batchNo, quantity, shelf, serials }) => ({
        id,
        batchNo,
        quantity,
        materialNo: line.materialNo,
        stockInShelfVO: shelf && { ...placeFields(shelf), id: shelf.id },
        serialNoStockVOList: serials,
      })),
    }
  }
  // Fully received lines are left out, and a missing or closed receipt gives an empty list, so
  // callers can pass the result of a search directly.
  const pending = (receipt: Receipt | undefined, call: UserCall) =>
    receipt && isOpen(receipt)
      ? receipt.lines
          .filter(({ requestedQuantity, receivedQuantity }) => receivedQuantity < requestedQuantity)
          .map(line => pendingLine(receipt, line, call))
      : []

  /** Proposes the usual warehouse of a material; scrap goes to one for defective goods. */
  function plannedBatch({ type }: Receipt, { materialNo, currentQuantity: quantity }: ReturnType<typeof pendingLine>) {
    // The type of the receipt takes precedence over the material, so scrap never goes to the usual
    // warehouse.
    const warehouseCode = type === 'SCRAP_IN' ? 'W105' : warehouseOf(materialOf(materialNo)!)
    return { batchNo: '', quantity, stockInShelfVO: placeFields({ factoryCode: 'F1', warehouseCode }) }
  }

  /** Question to the keeper if a warehouse has never held the material. Undefined if it has. */
  function warning(materialNo: string, { warehouseCode }: PlaceCodes) {
    const wasStoredBefore = stock.records.some(
      record => record.materialNo === materialNo && record.warehouseCode === warehouseCode,
    )
    // The factory is read from the second character of the warehouse code: W202 belongs to F2.
    const { warehouseName } = placeFields({ factoryCode: `F${warehouseCode[1]}`, warehouseCode })
    return wasStoredBefore ? undefined : `物料${materialNo}从未存放在${warehouseName}，是否继续入库？`
  }

  // Checks the request, then either stores it as a draft or posts it. A draft returns before the
  // checks of quantity and warehouse, so it may hold values that posting would refuse.
  function stockInWork({ canEditFlag, operationType, stockInId, stockInWorkDetailCommandList }: StockInBody, call: UserCall) {
    const receipt = findReceipt(stockInId)
    if (!receipt) return refuse(404, '单据不存在')
    if (!isOpen(receipt)) return refuse(400, `单据${receipt.stockInNo}已入库，请刷新`)
    // The line can be undefined here in spite of the assertion; the next check refuses such
    // requests before a line is used.
    const lineCommands = stockInWorkDetailCommandList.map(command => ({
      ...command,
      line: receipt.lines.find(({ id }) => id === command.stockInDetailId)!,
    }))
    // An empty list is refused too, as it would otherwise pass the checks with nothing to do.
    if (!lineCommands.length || lineCommands.some(({ line }) => !line)) return refuse(400, '单据明细不存在')
    if (lineCommands.some(({ batchNoStockCommandList }) => batchNoStockCommandList.some(isUnknown)))
      return refuse(400, '批次不存在')
    if (operationType === 'draft') {
      for (const { line, currentQuantity, batchNoStockCommandList: commands } of lineCommands) {
        line.currentQuantity = currentQuantity
        // The commands replace the batches of the line, so a batch that is not sent again is
        // dropped. The old batches can still be found during the mapping, since the assignment
        // happens after it.
        line.batches = commands.map(({ batchNo, batchNoStockId, quantity, ...place }): ReceiptBatch => {
          // A known batch keeps its ids and serial numbers, while number, quantity and place come
          // from the command.
          const existing = batchNoStockId ? batchOf(batchNoStockId) : undefined
          const shelf = { id: existing?.shelf?.id ?? newId('stockInShelf'), ...placeCodes(place) }
          return {
            id: existing?.id ?? newId('batchNoStock'),
            batchNo: batchNo ?? '',
            quantity,
            shelf,
            serials: existing?.serials ?? [],
          }
        })
      }
      return { stockInId }
    }
    // The batches of a command count together: with 30 of 40 received, batches of 10 and 5 make 45
    // and are refused.
    const excess = lineCommands.find(
      ({ line, batchNoStockCommandList }) => line.receivedQuantity + sum(batchNoStockCommandList) > line.requestedQuantity,
    )
    if (excess) return refuse(400, `物料${excess.line.materialNo}入库数量超过待入库数量`)
    // The place of the first batch stands for the line. The empty array makes flatMap leave out
    // lines without a question.
    const warnings = lineCommands.flatMap(
      ({ line, batchNoStockCommandList: [command] }) => warning(line.materialNo, command) ?? [],
    )
    // Code 200 marks a question, not an error. The same request with canEditFlag set passes this
    // point.
    if (warnings.length && !canEditFlag) return refuse(200, warnings.join('；'))
    // Posting starts only here, after the checks of all lines, so a refusal above leaves stock and
    // receipt unchanged.
    for (const { line, batchNoStockCommandList } of lineCommands) {
      for (const command of batchNoStockCommandList) {
        // Serial numbers are not part of the command and come from the stored batch. They must be
        // read before line.batches is replaced below. A new batch has none.
        const serials = (command.batchNoStockId && batchOf(command.batchNoStockId)?.serials) || []
        put(receipt, line, command, { batchNo: command.batchNo ?? '', quantity: command.quantity, serials })
      }
      // In pelmora, the rest of a line keeps its planned place.
      const remainingBatches = isEdition(call, 'pelmora') && line.currentQuantity ? line.batches.slice(0, 1) : []
      // Leaves one batch with the quantity that is current after the posting, at the place of the
      // first. Its serial numbers are cleared because they went with the posted goods. For other
      // editions the list becomes empty.
      line.batches = remainingBatches.map(batch => ({ ...batch, quantity: line.currentQuantity, serials: [] }))
    }
    // Follows the last put, so that it sees what was received on all lines.
    settle(receipt)
    return { stockInId }
  }

  // Adds, changes or deletes batches one entry after the other; an entry without a batchNoStockId
  // adds one unless it is marked as deleted.
  function storeBatches(entries: BatchNoStockEntry[]) {
    if (entries.some(isUnknown)) return refuse(400, '批次不存在')
    for (const { stockInDetailId, batchNoStockId, deleted, quantity = '', batchNo } of entries) {
      const line = lines().find(({ id }) => id === stockInDetailId)
      if (!line) return refuse(400, '单据明细不存在')
      // Must be looked up before the filter below, which may remove the batch from the line.
      const existing = line.batches.find(({ id }) => id === batchNoStockId)
      // Once a line has batch numbers, the batch without a number is dropped.
      line.batches = line.batches.filter(batch => batch.batchNo && !(deleted && batch === existing))
      if (existing) existing.quantity = quantity
      else if (!deleted) line.batches.push({ id: newId('batchNoStock'), batchNo, quantity, serials: [] })
      // The quantity of the line follows its batches: 10 and 5 give 15, and after deleting the 5
      // it is 10.
      line.currentQuantity = sum(line.batches)
    }
    return undefined
  }

  // Adds serial numbers without an id and removes those marked as deleted. An entry with an id
  // that is not deleted is only checked and changes nothing.
  function storeSerials(entries: SerialNoStockEntry[]) {
    for (const { serialNo, serialNoStockId, batchNoStockId, deleted } of entries) {
      const batch = batchOf(batchNoStockId)
      if (!batch) return refuse(400, '批次不存在')
      // The id must belong to this very batch; one from another batch is refused.
      if (serialNoStockId && !batch.serials.some(({ id }) => id === serialNoStockId)) return refuse(400, '序列号不存在')
      if (deleted) batch.serials = batch.serials.filter(({ id }) => id !== serialNoStockId)
      else if (!serialNoStockId) batch.serials.push({ id: newId('serialNoStock'), serialNo })
    }
    return undefined
  }

  /** Saves a document that users write themselves. */
  function save({ stockInId, id = stockInId, stockInDetailCommandList = [], requestAutoIn, ...head }: ReceiptBody) {
    // Requests name the document by id or by stockInId. Without either, a new one is created.
    const existing = id ? findReceipt(id) : undefined
    if (id && !existing) return refuse(404, '单据不存在')
    if (existing && existing.status !== 'draft') return refuse(400, '单据已提交，不能修改')
    // Deleted rows are removed first, so a document whose rows are all deleted counts as empty.
    // The positions in this list are also those of receipt.lines below.
    const enteredLines = stockInDetailCommandList.filter(({ deleted }) => !deleted)
    if (!enteredLines.length) return refuse(400, '物料明细不能为空')
    // Adding comes after the checks, so a refused request leaves no empty document behind.
    const receipt = existing ?? receiptStore.add('OTHER_IN', [])
    const { billDate = receipt.billDate, materialProperties = '' } = head
    // The lines are built anew on each save. Known ids are carried over, and the row is kept as
    // entered so that detailLine can return fields the line itself does not have.
    receipt.lines = enteredLines.map(row => ({
      ...receiptStore.line(row.materialNo, Number(row.applyQuantity)),
      ...(row.id ? { id: row.id } : {}),
      enteredFields: row,
    }))
    // The status comes from the request: as long as it is 'draft', the document can be saved
    // again.
    Object.assign(receipt, { head, billDate, materialProperties, status: head.status })
    if (requestAutoIn === 'Y') {
      // receipt.lines[at] is the line of this row because both lists come from enteredLines in the
      // same order.
      enteredLines.forEach((row, at) => {
        const { batchNo = '', applyQuantity: quantity } = row
        put(receipt, receipt.lines[at], row, { batchNo, quantity, serials: [] })
      })
      settle(receipt)
    }
    return { id: receipt.id, stockInNo: receipt.stockInNo }
  }

  // Later spreads win: entered fields replace the computed units, the last stored place replaces
  // the entered one, and id, material and quantities always come from the line.
  const detailLine = (line: ReceiptLine, call: UserCall) => {
    const material = materialOf(line.materialNo)!
    const { modelName, modelSpec } = material
    // Undefined until something is stored; the place that was entered then remains.
    const last = line.storedBatches[line.storedBatches.length - 1]
    // pelmora gets these batches as a list. For the others, the numbers are joined, such as
    // "A-1,A-2", and if that is empty, the entered batch number is used.
    const batches = line.storedBatches.map(({ batchNo, quantity, serials }) => ({
      batchNo,
      quantity,
      serialNoStockVOList: serials.map(serialNo => ({ serialNo })),
    }))
    return {
      ...unitFields(line.materialNo),
      auxiliaryApplyQuantity: auxiliary(material, line.requestedQuantity),
      auxiliaryStockInQuantity: auxiliary(material, line.receivedQuantity),
      ...line.enteredFields,
      ...(last && placeFields(last.place)),
      id: line.id,
      materialNo: line.materialNo,
      modelName,
      modelSpec,
      applyQuantity: line.requestedQuantity,
      stockInQuantity: line.receivedQuantity,
      ...(isEdition(call, 'pelmora')
        ? { batchNoStockVOList: batches }
        : {
            batchNo: batches.map(({ batchNo }) => batchNo).join(',') || line.enteredFields?.batchNo,
            serialNoStockVOList: batches.flatMap(({ serialNoStockVOList }) => serialNoStockVOList),
          }),
    }
  }

  return {
    'stock-in/list-stock-in': (query: StockInListQuery & { keyWordScan?: string; barcode?: string }, call) => {
      const { type, status, statusList, materialProperties, startBillDate, endBillDate } = query
      // The first non-empty search field counts. With none, the empty string is part of every
      // number and the search restricts nothing.
      const number = query.stockInNo || query.keyWord || query.keyWordScan || query.barcode || ''
      // A single status takes precedence over statusList, and an empty list admits all. Dates are
      // compared as text, so they need a format that sorts by time, and the end date counts only
      // together with a start date.
      const matchingReceipts = receipts.filter(
        receipt =>
          receipt.type === type &&
          (status ? receipt.status === status : !statusList?.length || statusList.includes(receipt.status)) &&
          (!materialProperties || receipt.materialProperties === materialProperties) &&
          (!startBillDate || (receipt.billDate >= startBillDate && receipt.billDate <= endBillDate)) &&
          receipt.stockInNo.includes(number),
      )
      return pageOf(
        matchingReceipts.map(receipt => receiptView(receipt, call)),
        query,
      )
    },
    'stock-in/getStockInData': ({ materialNo }: { materialNo: string }, call) => {
      // Uses pending, so a receipt is found only while this material is still to be received on
      // one of its lines.
      const openReceipts = receipts.filter(receipt => pending(receipt, call).some(line => line.materialNo === materialNo))
      // The set keeps each type once, in the order of its first receipt, and the numbers are then
      // grouped under it.
      return [...new Set(openReceipts.map(({ type }) => type))].map(type => ({
        type,
        stockNoList: openReceipts.filter(receipt => receipt.type === type).map(({ stockInNo }) => stockInNo),
      }))
    },
    'stock-in/get-stock-in-edit': ({ stockInId }: { stockInId: string }, call) => {
      const receipt = findReceipt(stockInId)
      return (
        receipt && { ...receiptView(receipt, call), stockInDetailExpVOList: receipt.lines.map(line => detailLine(line, call)) }
      )
    },

    'stock-in/queryTemplateList': () => [{ templateCode: 'WL-60', templateName: '物料标签 60×40' }],

    // This reply does not contain the id of the document in each line.
    'stock-in/get-stock-in-pending-work': ({ id }: { id: string }, call) =>
      pending(findReceipt(id), call).map(line => ({
        ...line,
        stockInId: undefined,
        // Users of pelmora choose no place, so each line needs one.
        ...(isEdition(call, 'pelmora') &&
          !line.batchNoStockVOList.length && { batchNoStockVOList: [plannedBatch(findReceipt(id)!, line)] }),
      })),
    'stock-in/get-stock-in-pending-work-by-stock-in-no': ({ stockInNo }: { stockInNo: string }, call) =>
      pending(
        receipts.find(receipt => receipt.stockInNo === stockInNo),
        call,
      ),
    'stock-in/scan-stock-in-pending-work': ({ holderCode }: { holderCode: string }, call) =>
      pending(
        receipts.find(receipt => receipt.holderCode === holderCode && isOpen(receipt)),
        call,
      ),
    'stock-in/create-stock-in-work': stockInWork,
    'stock-in/cancelStockInWork/{stockInId}': ({ stockInId }: { stockInId: string }) => {
      const receipt = findReceipt(stockInId)
      if (!receipt) return refuse(404, '单据不存在')
      // A false result of cancel means that nothing could be cancelled, and becomes the refusal.
      return receiptStore.cancel(receipt) ? undefined : refuse(400, '物料已出库，不能取消入库')
    },
    'stock-in/delete-stock-in-work': ({ stockInDetailId }: { stockInDetailId: string }) => {
      const line = lines().find(({ id }) => id === stockInDetailId)
      if (!line) return refuse(400, '单据明细不存在')
      // Removes only what was entered; the line itself and what it has received stay.
      line.batches = []
      return undefined
    },
    'stock-in/batch-generate': () => [newNumber('SG')],
    'strategySet/queryOneByCode/batchNoAuth': () => ({ status: 'N' }),
    'stock-in/create-batch-no-stock': storeBatches,
    'stock-in/create-serial-no-stock': storeSerials,

    /** Codes of documents, such as "IM01|stockInNo|CG26121040". The reply is the address that looks up the document. */
    'barCode/{type}': ({ type }: { type: string }) => `/api/business/${type}`,
    /** An arrival and its stock-in document share their number. */
    'business/{type}': ({ arrivalNo, stockInNo = arrivalNo, id }: { arrivalNo?: string; stockInNo?: string; id?: string }) => {
      // The number, or the arrival number in its place, takes precedence; the id is used only if
      // both are missing.
      const receipt = receipts.find(entry => (stockInNo ? entry.stockInNo === stockInNo : entry.id === id))
      if (!receipt) return undefined
      const { stockInNo: number } = receipt
      const itemCode = receipt.lines[0].materialNo
      // The batch number ends in the position of the first line, whose material is itemCode. When
      // such a batch is scanned without a material, "-1" leads back to that line.
      return { stockInNo: number, arrivalNo: number, itemCode, batchNo: `${number}-1`, batchNum: `${number}-1` }
    },

    'stock-in/create-stock-in': save,
    'stock-in/create-stock-in-work-scan': save,
    'stock-in/update-stock-in': save,
    'stock-in/delete-stock-in': ({ stockInIds }: { stockInIds: string[] }) => {
      // A separate array, so the receipts can be spliced out of the shared one while this is
      // walked.
      const selectedReceipts = receipts.filter(({ id }) => stockInIds.includes(id))
      if (selectedReceipts.some(({ status }) => status !== 'draft' && status !== 'todo'))
        return refuse(400, '单据已入库，不能删除')
      selectedReceipts.forEach(receipt => receipts.splice(receipts.indexOf(receipt), 1))
      return undefined
    },
  }
}
