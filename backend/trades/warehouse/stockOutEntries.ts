/*
 * Records what is to be issued for each line of a stock-out document, without taking anything from
 * stock. The entries live on the lines of the shared `issues`, where other code can read them.
 * Requests that add or change entries go through `replaceEntries`, which checks the document's
 * status, the available stock and the permitted quantity before it replaces the line's list.
 * Within a warehouse, the saving requests keep entries by batch and entries by quantity apart. The
 * remaining requests look up batches, quantities and places for the user's next entry.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { newerLineFields, entriesIn, issuesFrom, openQuantityOf, type IssueEntry } from '../../warehouse/issueEntries'
import { proposal, type Issue, type IssueLine } from '../../warehouse/issues'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeCodes, placeFields, placeWithCode, type PlaceCodes } from '../../warehouse/places'
import { sumOf, type Quantity } from '../../warehouse/quantities'
import { auxiliary, type StockRecord } from '../../warehouse/stock'

/**
 * Without `batchNo`, the material is meant regardless of batch.
 */
interface MaterialPlace extends PlaceCodes {
  materialNo: string
  batchNo?: string
}

type Batch = Pick<Partial<IssueEntry>, 'batchNo' | 'osWarehouseCode'>

/**
 * The same amount in the material's main and auxiliary unit. Limits are checked on `quantity`
 * alone.
 */
interface Amounts {
  quantity: Quantity
  auxiliaryQuantity: Quantity
}

/**
 * `stockOutCreateRelationId` is compared with a line's `workId`, not with its `id`.
 */
interface LineQuery extends MaterialPlace {
  osWarehouseCode?: string | null
  stockOutId: string
  stockOutCreateRelationId: string
}

/** Percentage by which picking for production may exceed the requested quantity. */
const overIssue = 10

/** Stock-out entries of the newer warehouse service, which are stored until they are posted. */
export const stockOutEntries: Trade = ({ stock, issues: issueStore, newId }) => {
  // These are the store's own documents, not copies, so a changed `line.entries` is seen by its
  // other users.
  const { issues, recordsFor } = issueStore
  const available = (records: StockRecord[]) => sumOf(records, stock.available)
  // Records with nothing available are dropped, so callers can use the first result without
  // checking it.
  const availableRecords = (place: MaterialPlace) =>
    recordsFor(place, { batchNo: place.batchNo }).filter(record => stock.available(record) > 0)
  const findById = (stockOutId: string) => issues.find(({ id }) => id === stockOutId)
  // Accepts a missing document, so that an unknown document and an unknown line both end in the
  // same refusal in `replaceEntries`.
  const lineIn = (issue: Issue | undefined, workId: string) => issue?.lines.find(line => line.workId === workId)

  // The warehouse isn't compared, because the caller passes entries already chosen by warehouse.
  const isSameBatch = (one: PlaceCodes & { batchNo?: string }, other: IssueEntry) =>
    (one.batchNo ?? '') === other.batchNo && one.shelfAreaCode === other.shelfAreaCode && one.shelfCode === other.shelfCode

  /** Replaces entries of a line. Fails if the new ones exceed the stock or the open quantity. */
  function replaceEntries(
    issue: Issue | undefined,
    line: IssueLine | undefined,
    entries: IssueEntry[],
    replacedEntries: IssueEntry[],
  ) {
    // Callers pass on the results of their lookups unchecked and rely on this refusal.
    if (!issue || !line) return refuse(404, '单据明细不存在')
    // A document in any other status takes no more entries, which also stops a client that still
    // shows an old state.
    if (!['todo', 'partial'].includes(issue.status)) return refuse(400, `单据${issue.stockOutNo}已出库，请刷新`)
    // Each new entry is compared with the stock at its own place and, if it has one, of its own
    // batch.
    const shortEntry = entries.find(
      entry => Number(entry.quantity) > available(availableRecords({ ...entry, materialNo: line.materialNo })),
    )
    if (shortEntry) return refuse(400, `物料${line.materialNo}可用库存不足`)
    // Replaced entries are recognised by identity, so they must be the objects from `line.entries`
    // and not copies. Entries not listed, such as those of another warehouse, stay and count
    // towards the limit.
    const newEntries = [...(line.entries ?? []).filter(entry => !replacedEntries.includes(entry)), ...entries]
    // The extra is a share of the requested quantity, not of the open one: with 200 requested and
    // 50 open, picking for production may reach 50 + 20 = 70, other types 50.
    const limit = openQuantityOf(line) + (issue.type === 'producePicking' ? (line.requestedQuantity * overIssue) / 100 : 0)
    if (sumOf(newEntries, ({ quantity }) => quantity) > limit) return refuse(400, `物料${line.materialNo}出库数量超过申请数量`)
    // Assigned only after all checks, so a refusal leaves the old entries in place.
    line.entries = newEntries
    return undefined
  }

  // Keeps a given id, so that a changed entry can still be found by the client. An empty id counts
  // as none, and a new one is then made with a prefix that depends on whether there is a batch.
  // Amounts are a separate argument because requests name them differently.
  const newEntry = (id: string | undefined, place: PlaceCodes & Batch, { quantity, auxiliaryQuantity }: Amounts): IssueEntry => ({
    id: id || newId(place.batchNo ? 'stockOutBatchNoStock' : 'stockTempStorage'),
    batchNo: place.batchNo ?? '',
    ...placeCodes(place),
    quantity,
    auxiliaryQuantity,
    osWarehouseCode: place.osWarehouseCode,
  })

  /** Finds an entry by id in all documents. */
  function entryWith(id: string) {
    // Some requests send just the entry's id, so the document and line have to be found along with
    // it.
    for (const issue of issues)
      for (const line of issue.lines) {
        const entry = line.entries?.find(other => other.id === id)
        if (entry) return { issue, line, entry }
      }
    return undefined
  }
  const entryNotFound = () => refuse(404, '该记录已被删除，请刷新')

  // The material must exist, as its data is needed for the conversion.
  const inBothUnits = (materialNo: string, quantity: number) => ({
    quantity,
    auxiliaryQuantity: auxiliary(materialOf(materialNo)!, quantity),
  })

  return {
    'stock-out/query-stock-out-pending-work-detail': ({
      stockOutNo,
      defaultWarehouseCode,
      dataType,
    }: Record<'stockOutNo' | 'defaultWarehouseCode' | 'dataType', string>) => {
      const issue = issueStore.findIssue(stockOutNo)
      // An unknown document, or one that `issuesFrom` rejects for this warehouse, gives an empty
      // list and no error.
      const lines = issue && issuesFrom(issue, defaultWarehouseCode) ? issue.lines : []
      // `dataType` "0" asks for lines that already have entries in this warehouse, any other value
      // for lines with an open quantity. A partly recorded line can appear in both.
      return lines
        .filter(line => (dataType === '0' ? entriesIn(line, defaultWarehouseCode).length : openQuantityOf(line) > 0))
        .map(line => {
          const { modelName, modelSpec } = materialOf(line.materialNo)!
          const { workId: id, materialNo, requestedQuantity: stockOutQuantity, issuedQuantity: alreadyStockOutQuantity } = line
          // The row's `id` is the line's `workId`, by which later requests find the line. The
          // line's own id goes into `stockOutDetailId`.
          const head = { id, stockOutId: issue!.id, stockOutDetailId: line.id, materialNo, modelName, modelSpec }
          return { ...head, stockOutQuantity, alreadyStockOutQuantity, ...newerLineFields(line, defaultWarehouseCode) }
        })
    },
    'stock-out/update-and-release-reserved-quantity': ({ stockOutWorkDetailCommandList }: Record<string, MaterialPlace[]>) => {
      // Reservations of the material are cleared completely, not reduced by an amount.
      for (const { materialNo, ...place } of stockOutWorkDetailCommandList)
        for (const record of stock.at(place)) if (record.materialNo === materialNo) record.reserved = 0
    },

    'stock-out/add-stock-out-pending-data': ({
      stockOutId,
      stockOutCreateRelationId,
      stockBatchNoTempCommandList,
      ...place
    }: LineQuery & { stockBatchNoTempCommandList: (MaterialPlace & Amounts & { stockOutBatchNoStockId: string })[] }) => {
      const line = lineIn(findById(stockOutId), stockOutCreateRelationId)
      // Fields of the batch replace the shared ones, so each batch can name its own shelf.
      const newEntries = stockBatchNoTempCommandList.map(batch =>
        newEntry(batch.stockOutBatchNoStockId, { ...place, ...batch }, batch),
      )
      // The list sent is the complete state for this warehouse: an entry missing from it is
      // removed, while entries of other warehouses stay.
      return replaceEntries(findById(stockOutId), line, newEntries, line ? entriesIn(line, place.warehouseCode) : [])
    },
    'stock-out/update-or-save-stock-temp': ({
      stockOutId,
      stockOutCreateRelationId,
      stockTempStorageId,
      currentQuantity: quantity,
      auxiliaryCurrentQuantity: auxiliaryQuantity,
      ...place
    }: LineQuery & { stockTempStorageId: string; currentQuantity: Quantity; auxiliaryCurrentQuantity: Quantity }) => {
      const line = lineIn(findById(stockOutId), stockOutCreateRelationId)
      const existingEntries = line ? entriesIn(line, place.warehouseCode) : []
      // An id that is no longer among the entries means that the entry was deleted meanwhile.
      // Saving it anyway would bring it back.
      if (stockTempStorageId && !existingEntries.some(({ id }) => id === stockTempStorageId)) return entryNotFound()
      // A quantity without batch would replace the batches already recorded here, so it is
      // refused.
      if (existingEntries.some(({ batchNo }) => batchNo)) return refuse(400, '该物料已按批次出库，请刷新')
      // The new entry replaces whatever quantity was recorded in this warehouse, even if no id is
      // sent, so repeated saving doesn't add up.
      return replaceEntries(
        findById(stockOutId),
        line,
        [newEntry(stockTempStorageId, place, { quantity, auxiliaryQuantity })],
        existingEntries,
      )
    },
    'stock-out/update-or-save-single-batch-no-temp': ({
      stockOutBatchNoStockId,
      quantity,
      auxiliaryQuantity,
    }: Amounts & { stockOutBatchNoStockId: string }) => {
      const match = entryWith(stockOutBatchNoStockId)
      if (!match) return entryNotFound()
      // A changed copy is checked in place of the old entry, so raising 30 to 40 counts as 40 and
      // not 70. If it is refused, the old entry is untouched.
      return replaceEntries(match.issue, match.line, [{ ...match.entry, quantity, auxiliaryQuantity }], [match.entry])
    },
    'stock-out/delete-stock-temp': ({
      stockOutBatchNoStockId,
      stockTempStorageId,
    }: Partial<Record<'stockOutBatchNoStockId' | 'stockTempStorageId', string>>) => {
      // Either kind of entry can be deleted, and the request names the id according to the kind.
      const match = entryWith(stockOutBatchNoStockId ?? stockTempStorageId ?? '')
      if (!match) return entryNotFound()
      match.line.entries = match.line.entries!.filter(other => other !== match.entry)
      return undefined
    },

    'stock-out/query-out-batch-info': ({ stockOutId, batchNo, materialNo, factoryCode, warehouseCode }: LineQuery) => {
      // The material number is optional, so a scanned batch can be matched with any open line of
      // the document.
      const lines = findById(stockOutId)?.lines.filter(
        line => openQuantityOf(line) > 0 && (!materialNo || line.materialNo === materialNo),
      )
      const place = { factoryCode, warehouseCode, shelfAreaCode: '', shelfCode: '', batchNo }
      // The first open line whose material has this batch in stock wins, because a batch number
      // alone doesn't identify a material.
      for (const line of lines ?? []) {
        const [record] = availableRecords({ ...place, materialNo: line.materialNo })
        if (!record) continue
        // Proposes no more than the record can supply: with 50 open and 30 available it is 30.
        // Nothing is stored yet.
        const openQuantities = inBothUnits(line.materialNo, Math.min(openQuantityOf(line), stock.available(record)))
        return {
          ...unitFields(line.materialNo),
          ...placeFields(record),
          materialNo: line.materialNo,
          batchNo,
          inventoryTypeCode: 'NORMAL',
          inventoryTypeName: '正常库存',
          applyQuantity: openQuantities.quantity,
          auxiliaryApplyQuantity: openQuantities.auxiliaryQuantity,
        }
      }
      // Reached for an unknown document too, as well as when no line is open or the batch has no
      // available stock.
      return refuse(400, `批次${batchNo}不属于该单据或不在当前仓库`)
    },
    'stock-out-app/update-or-save-single-batch-no-temp': ({
      stockOutId,
      createRelationIdList,
      ...batch
    }: LineQuery & Amounts & { createRelationIdList: string[] }) => {
      const issue = findById(stockOutId)
      // Several work ids can be sent together, and the material number decides which of their
      // lines is meant.
      const line = issue?.lines.find(
        ({ workId, materialNo }) => materialNo === batch.materialNo && createRelationIdList.includes(workId),
      )
      const existingEntries = line ? entriesIn(line, batch.warehouseCode) : []
      // Counterpart of the check when saving by quantity: an entry without a batch must be deleted
      // before batches can be recorded in this warehouse.
      if (existingEntries.some(({ batchNo }) => !batchNo)) return refuse(400, '该物料已按数量出库，请先删除')
      // Recording a batch again on the same shelf replaces its quantity: 10 and then 15 gives 15.
      // The same batch on another shelf becomes a second entry.
      const sameEntries = existingEntries.filter(other => isSameBatch(batch, other))
      return replaceEntries(issue, line, [newEntry(sameEntries[0]?.id, batch, batch)], sameEntries)
    },

    'stock-out/get-app-batch-nos': (place: MaterialPlace) =>
      availableRecords(place).map(record => ({
        ...placeFields(record),
        batchNo: record.batchNo,
        inventoryTypeCode: 'NORMAL',
        availableQuantity: stock.available(record),
        auxiliaryStockQuantity: inBothUnits(place.materialNo, stock.available(record)).auxiliaryQuantity,
        stockInDate: record.since.slice(0, 10),
      })),
    'stock-out/query-recommend-batch-no-info': ({ createRelationId, ...place }: MaterialPlace & { createRelationId: string }) => {
      // No document id is sent, so the line is looked for in all documents. If it isn't found, the
      // proposal is made for a quantity of 0.
      const line = issues.flatMap(({ lines }) => lines).find(({ workId }) => workId === createRelationId)
      return proposal(availableRecords(place), line ? openQuantityOf(line) : 0).map(({ quantity, ...batch }) => ({
        ...batch,
        ...inBothUnits(place.materialNo, quantity),
        inventoryTypeCode: 'NORMAL',
      }))
    },
    'stock-out/query-inventory-type-list': () => [{ code: 'NORMAL', name: '正常库存' }],
    'stock-out/query-quantity-info': (place: MaterialPlace) => {
      // The available quantities are added up first, and the total is converted once.
      const { quantity, auxiliaryQuantity } = inBothUnits(place.materialNo, available(availableRecords(place)))
      return { stockQuantity: quantity, auxiliaryStockQuantity: auxiliaryQuantity }
    },
    'stock-out/query-valid-stock-out-quantity': ({
      batchInfoQueryVOList: [batch],
      ...place
    }: MaterialPlace & { batchInfoQueryVOList: { batchNo: string }[] }) => ({
      validStockOutQuantity: available(availableRecords({ ...place, batchNo: batch?.batchNo })),
    }),
    'stock-out/query-wait-out-quantity': ({ stockOutId, materialNo }: LineQuery) => ({
      waitOutQuantity: sumOf(findById(stockOutId)?.lines.filter(line => line.materialNo === materialNo) ?? [], openQuantityOf),
    }),
    'stock-out/verify-over-in-out-quantity': ({ compareQuantity, stockQuantity }: Record<string, Quantity>) => ({
      verifyPassed: Number(stockQuantity) <= Number(compareQuantity) * (1 + overIssue / 100),
      percent: overIssue,
    }),

    'stock-out/query-shelf-single': ({ warehouseCode, shelfCode }: PlaceCodes) => {
      const place = placeWithCode(shelfCode)
      // The code must belong to a shelf of the warehouse being worked in. That of a shelf area has
      // no `shelfCode` and gives no result.
      return place?.warehouseCode === warehouseCode && place.shelfCode ? place : undefined
    },
    'stock-out/query-shelf-area-single': ({ warehouseCode, shelfAreaCode }: PlaceCodes) => {
      const place = placeWithCode(shelfAreaCode)
      // A place in another warehouse is treated like an unknown code.
      return place?.warehouseCode === warehouseCode ? place : undefined
    },
  }
}
