/*
 * Answers requests for taking goods out of the warehouse: document lists, the work view of one
 * document, saving or posting entered quantities, and choices of place, batch and serial number. A
 * document is found by its number, shown with its open lines, and its entries come back through
 * `stockOutWork`. That either keeps them as a draft on the line or books them against stock
 * records and raises the issued quantity. Both are written to the line objects of the shared issue
 * store, from which later views are built. Batch and quantity queries only count records with a
 * positive available quantity.
 */
import type { PageParams, StockOutListQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { dropPosted, newerLineFields, issuesFrom, openQuantityOf, processor } from '../../warehouse/issueEntries'
import { materialOf, unitFields } from '../../warehouse/materials'
import { pathOf, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import { auxiliary, stockFields, type StockRecord } from '../../warehouse/stock'
import { allSuppliers } from '../../warehouse/suppliers'
import { proposalFor, workLine, type Issue, type IssueBatch, type IssueLine } from '../../warehouse/issues'

/**
 * One command per document line. `stockOutCreateRelationId` is matched with the `workId` of a
 * line, not with its `id`. `currentQuantity` is the total for the line, and the batches may cover
 * only part of it.
 */
interface StockOutBody {
  operationType: string
  stockOutId?: string
  stockOutNo: string
  stockOutWorkDetailCommandList: {
    warehouseCode?: string
    materialNo: string
    stockOutCreateRelationId: string
    currentQuantity: Quantity
    stockOutWorkBatchCommandList: IssueBatch[]
  }[]
}

/** `defaultWarehouseCode` is only sent to the newer warehouse service: the warehouse where the user works. */
interface WorkQuery {
  stockOutNo: string
  defaultWarehouseCode?: string
}

/**
 * Codes from factory downwards as far as they are known. `stockOutCreateRelationId` lets a caller
 * name a document line instead of a material.
 */
interface Place extends Partial<PlaceCodes> {
  materialNo?: string
  stockOutCreateRelationId?: string
}

const statusNames = { draft: '草稿', todo: '待出库', partial: '部分出库', checking: '审核中', done: '已出库', close: '已关闭' }
/**
 * Name of the field in which `issueView` returns the partner. Types without an entry here use
 * `supplierName`.
 */
const partnerFields: Record<string, string> = { shipment: 'customerName', producePicking: 'workshopName' }

/** Serial numbers that were entered for a batch, now and in the saved draft. */
function serialsOf({ draft }: IssueLine, batch: IssueBatch) {
  // Batch numbers must be equal, but shelf models are compared only if both sides have one. A
  // draft saved without a shelf model therefore still matches the same batch when it is sent again
  // with one.
  const savedBatch = draft?.batches.find(
    ({ shelfModelId, batchNo }) =>
      batchNo === batch.batchNo && (!shelfModelId || !batch.shelfModelId || shelfModelId === batch.shelfModelId),
  )
  const savedSerials = savedBatch?.stockOutWorkSerialCommandList ?? []
  const numbers = savedSerials.map(({ serialNo }) => serialNo)
  // Saved numbers come first and repeated ones are dropped: S1 and S2 in the draft plus S2 and S3
  // in the request give S1, S2, S3. This is what lets goods be scanned in several requests without
  // losing earlier scans.
  return [...savedSerials, ...(batch.stockOutWorkSerialCommandList ?? []).filter(({ serialNo }) => !numbers.includes(serialNo))]
}

/** Packages of a quantity: small ones of 250 g if the tenant weighs goods, else boxes. */
export function packing({ materialNo, quantity }: Pick<StockRecord, 'materialNo' | 'quantity'>, isWeighed: boolean) {
  // The material must exist. Weighed goods: 1.3 千克 are 1300 g, and 1300 / 250 = 5.2 gives 6
  // packages. Boxes: a coefficient of 0.05 means 20 per box, so a quantity of 45 gives 2.25,
  // rounded up to 3. If the tenant weighs goods but the unit is not 千克, `grammage` is 0, and the
  // `&&` then returns 0 instead of dividing by it.
  const { unitName, coefficient } = materialOf(materialNo)!
  const grammage = isWeighed ? Number(unitName === '千克' && 250) : Number((1 / coefficient).toFixed(2))
  return { grammage, unitNum: grammage && Math.ceil((quantity * (isWeighed ? 1000 : 1)) / grammage) }
}

/** Quantity that is not assigned to a batch. */
const restOf = (quantity: Quantity, batches: IssueBatch[]) => round(Number(quantity) - sumOf(batches, batch => batch.quantity))

export const stockOuts: Trade = ({ stock, issues: issueStore, keyOf }) => {
  const { issues, findIssue, recordsFor, book, settle } = issueStore
  // Collected anew on each call, so lines of issues added in the meantime are found too.
  const allLines = () => issues.flatMap(issue => issue.lines)

  // `head` is spread first so that the fields named below it win if both contain the same key.
  const issueView = ({ id, stockOutNo, type, status, materialProperties, billDate, partner, head }: Issue) => ({
    ...head,
    id,
    stockOutNo,
    status,
    materialProperties,
    billDate,
    [partnerFields[type] ?? 'supplierName']: partner,
  })

  // Returns the request handler for one document type, so the routes below differ only in the type
  // they pass.
  const listOf = (type: string) => (query: Partial<StockOutListQuery> & PageParams & { keyWordScan?: string }) => {
    // A scanned keyword takes precedence over a typed one. Without either, the keyword is an empty
    // string, which every number includes, so nothing is filtered out.
    const { status, statusList, materialProperties, startTime, endTime = '', keyWord = '', keyWordScan = keyWord } = query
    // A single `status` overrides `statusList`, and an empty list means any status. The date range
    // is inclusive and applies only if `startTime` is given; `endTime` alone has no effect.
    const matchingIssues = issues.filter(
      issue =>
        issue.type === type &&
        (status ? issue.status === status : !statusList?.length || statusList.includes(issue.status)) &&
        (!materialProperties || issue.materialProperties === materialProperties) &&
        (!startTime || (issue.billDate >= startTime && issue.billDate <= endTime)) &&
        issue.stockOutNo.includes(keyWordScan),
    )
    return pageOf(matchingIssues.map(issueView), query)
  }

  // View for the older service, which gives undefined for an unknown issue. Completely issued
  // lines are left out, so the list can be empty while the header is still returned. The
  // `query-work-info` route comes here only if `defaultWarehouseCode` is undefined; an empty
  // string already leads to `newerWork`.
  function work(issue: Issue | undefined, withProposal = false) {
    return (
      issue && {
        ...issueView(issue),
        stockOutWorkDetailVoList: issue.lines
          .filter(({ requestedQuantity, issuedQuantity }) => issuedQuantity < requestedQuantity)
          .map(line => workLine(issue, line, issueStore, withProposal)),
      }
    )
  }

  /** Document for the newer warehouse service: lines contain the entries of the warehouse instead of the saved draft. */
  function newerWork(issue: Issue | undefined, warehouseCode: string) {
    if (!issue) return undefined
    // If `issuesFrom` rejects the warehouse, the document is still returned, but without lines.
    const lines = issuesFrom(issue, warehouseCode) ? issue.lines.filter(line => openQuantityOf(line) > 0) : []
    // The warehouse entries are spread last so that they replace fields of the same name from
    // `workLine`.
    const lineViews = lines.map(line => ({
      ...workLine(issue, line, issueStore, false),
      ...newerLineFields(line, warehouseCode),
    }))
    // For types other than `outSourceIssue` the condition is false, and spreading false adds no
    // fields. Both totals are summed from the finished line views, so they agree with the lines
    // shown.
    return {
      ...issueView(issue),
      ...(issue.type === 'outSourceIssue' && processor),
      outQuantityTotal: sumOf(lineViews, line => line.temporaryStorageStockOutQuantity),
      auxiliaryOutQuantityTotal: sumOf(lineViews, line => line.auxiliaryQuantity),
      stockOutWorkDetailVoList: lineViews,
    }
  }

  // Handles both saving and posting. All checks on the document and its lines come before the
  // first change, so a request refused by them leaves the issue as it was. Success is answered
  // with undefined.
  function stockOutWork({ operationType, stockOutId, stockOutNo, stockOutWorkDetailCommandList }: StockOutBody) {
    const issue = findIssue(stockOutNo)
    // When goods are scanned one by one, `stockOutId` is the id of a line.
    const isMatching = issue?.id === stockOutId || issue?.lines.some(({ workId }) => workId === stockOutId)
    if (!issue || !isMatching) return refuse(404, '单据不存在')
    // Stops a document from being posted again from a page that still shows it as open.
    if (!['todo', 'partial'].includes(issue.status)) return refuse(400, `单据${stockOutNo}已出库，请刷新`)
    // `line` can be undefined at this point despite the `!`. The check that follows refuses the
    // whole request in that case, and later steps rely on it.
    const lineCommands = stockOutWorkDetailCommandList.map(command => ({
      command,
      line: issue.lines.find(({ workId }) => workId === command.stockOutCreateRelationId)!,
      batches: command.stockOutWorkBatchCommandList ?? [],
    }))
    if (lineCommands.some(({ line }) => !line)) return refuse(400, '单据明细不存在')
    // A draft only changes the place and the draft of a line. It neither books stock nor touches
    // `issuedQuantity`.
    if (operationType === 'draft') {
      for (const { command, line, batches } of lineCommands) {
        // The command comes after the line in the merge, so a warehouse chosen by the user
        // replaces the stored one.
        Object.assign(line, placeFields({ ...line, ...command }))
        // Must be built before `line.draft` is overwritten, because `serialsOf` reads the previous
        // draft to keep numbers scanned earlier.
        const draftBatches = batches.map(batch => ({
          ...batch,
          stockOutWorkSerialCommandList: serialsOf(line, batch),
          stockOutSerialTemporaryStorageDomainList: [],
        }))
        line.draft = { quantity: command.currentQuantity, batches: draftBatches }
      }
      return undefined
    }
    // Each line is booked as its batches plus one entry without a batch number for the rest. With
    // a quantity of 10 and batches of 4 and 3, the entries are 4, 3 and 3. All lines go to `book`
    // in one call, and a returned text means failure: the quantities and drafts below then stay
    // unchanged.
    const fault = book(
      lineCommands.flatMap(({ command, line, batches }) =>
        [...batches, { quantity: restOf(command.currentQuantity, batches) }].map((batch: IssueBatch) => ({
          materialNo: line.materialNo,
          line,
          from: recordsFor({ ...line, ...command }, batch),
          quantity: Number(batch.quantity),
          serials: serialsOf(line, batch),
        })),
      ),
    )
    if (fault) return refuse(400, fault)
    for (const { command, line } of lineCommands) {
      // Converted first, since adding text to a number would join them: 2 and '3' must give 5, not
      // '23'.
      line.issuedQuantity = round(line.issuedQuantity + Number(command.currentQuantity))
      // Cleared only after `book`, whose entries include the serial numbers of the draft.
      line.draft = undefined
      dropPosted(line, command)
    }
    // Runs after the loop so that it finds the new issued quantities on every line of the request.
    settle(issue)
    return undefined
  }

  function issuedLine(line: IssueLine) {
    const material = materialOf(line.materialNo)!
    const { modelName, modelSpec } = material
    return {
      ...unitFields(line.materialNo),
      auxiliaryStockOutQuantity: auxiliary(material, line.requestedQuantity),
      auxiliaryAlreadyStockOutQuantity: auxiliary(material, line.issuedQuantity),
      ...line.enteredFields,
      ...placeFields(line),
      id: line.id,
      materialNo: line.materialNo,
      modelName,
      modelSpec,
      alreadyStockOutQuantity: line.issuedQuantity,
      stockOutQuantity: line.requestedQuantity,
      status: line.issuedQuantity >= line.requestedQuantity ? 'done' : line.issuedQuantity ? 'partial' : 'todo',
      serialNoStockVOList: line.takenRecords.flatMap(({ serials }) => serials).map(serialNo => ({ serialNo })),
      stockOutShelfModelVOList: line.takenRecords.map(({ batchNo, quantity, serials }) => ({
        batchNoStockString: batchNo,
        stockInQuantity: quantity,
        serialNoStockVOList: serials.map(serialNo => ({ serialNo })),
      })),
    }
  }

  /** Places one level below the given one that hold the material, or any material if none is given. */
  const placesBelow =
    (code: string, name: string) =>
    ({ materialNo, ...place }: Place) => {
      const path = pathOf(place)
      // An explicit material number takes precedence over the one of the document line.
      const wantedMaterial = materialNo ?? allLines().find(({ workId }) => workId === place.stockOutCreateRelationId)?.materialNo
      // A record is enough here, even if none of its quantity is available, unlike in the batch
      // queries below.
      const hasMaterial = (below: Partial<PlaceCodes>) =>
        stock.at(below).some(record => !wantedMaterial || record.materialNo === wantedMaterial)
      // The last element of the path is the deepest known place, and its children are the
      // candidates. An empty path gives an empty list.
      return (path[path.length - 1]?.below ?? [])
        .filter(below => hasMaterial({ ...place, [code]: below.code }))
        .map(below => ({ [code]: below.code, [name]: below.name }))
    }
  // The code name passed here must fit the level that callers ask for: a factory for warehouses, a
  // warehouse for areas, an area for shelves.
  const warehouses = placesBelow('warehouseCode', 'warehouseName')
  const shelfAreas = placesBelow('shelfAreaCode', 'shelfAreaName')
  const shelves = placesBelow('shelfCode', 'shelfName')

  const inStock = (record: StockRecord) => stock.available(record) > 0
  // Common source of the batch and quantity queries, so that they agree on what can be taken.
  const availableRecords = (place: Place & { materialNo: string }) => recordsFor(place).filter(inStock)
  const sum = (records: StockRecord[]) => sumOf(records, stock.available)

  return {
    'stock-out/query-sale-delivery-list': listOf('shipment'),
    'stock-out/query-pro-mat-list': listOf('producePicking'),
    'stock-out/query-other-out-list': listOf('otherStock'),
    'stock-out/query-app-sale-delivery-list': listOf('shipment'),
    'stock-out/query-app-pro-mat-list': listOf('producePicking'),
    'stock-out/query-piecemeal-out-list': listOf('piecemealOut'),
    'stock-out/query-outsourcing-list': listOf('outsourceReceive'),
    'stock-out/query-purchase-return-list': listOf('purchaseOut'),
    'stock-out/query-outsource-send-list': listOf('outSourceIssue'),
    'stock-out/query-transfer-out-list': listOf('TRANSFER_OUT'),
    'stock-out/query-scrap-out-list': ({ type = 'scrapOut', ...query }: PageParams & { type?: string }) => listOf(type)(query),
    'stock-out/query-search-condition': () => ({
      stockOutStatusList: Object.entries(statusNames).map(([code, label]) => ({ code, label })),
    }),
    'basic/queryVendorList': () => allSuppliers,
    // Off, since users of the embedded backend have no labels to confirm a batch with.
    'strategySet/queryOneByCode/batchFifo': () => ({ status: 'N' }),

    'stock-out/query-work-info': ({ stockOutNo, defaultWarehouseCode }: WorkQuery) =>
      defaultWarehouseCode === undefined ? work(findIssue(stockOutNo)) : newerWork(findIssue(stockOutNo), defaultWarehouseCode),
    'stock-out/query-work-info-app': ({ stockOutNo }: { stockOutNo: string }) => work(findIssue(stockOutNo), true),
    'stock-out/scan-query-work-info': ({ holderCode }: { holderCode: string }) =>
      work(issues.find(issue => issue.holderCode === holderCode && issue.status !== 'done')),
    'stock-out/query-work-info-app-batch': (query: Place & { stockOutDetailId: string; materialNo: string }) => {
      // Looks for the `id` of the line, whereas posting identifies lines by `workId`.
      const line = allLines().find(({ id }) => id === query.stockOutDetailId)
      if (!line) return refuse(404, '单据明细不存在')
      // Proposes batches for the quantity still open, using only available records in the
      // requested place.
      return proposalFor(query.materialNo, availableRecords(query), openQuantityOf(line))
    },
    'stock-out/stock-out-work': stockOutWork,
    'stock-out/query-info': ({ stockOutNo }: { stockOutNo: string }) => {
      const issue = findIssue(stockOutNo)
      // Includes completely issued lines, which the work views omit.
      return issue && { ...issueView(issue), stockOutDetailVoList: issue.lines.map(issuedLine) }
    },

    'stock-out/get-warehouse-by-factory-code': warehouses,
    'stock-out/get-warehouse-by-factory-material-code': warehouses,
    'stock-out/get-shelf-area-by-warehouse-code': shelfAreas,
    'stock-out/get-shelf-area-by-warehouse-material-code': shelfAreas,
    'stock-out/get-shelf-by-shelf-area-code': shelves,
    'stock-out/get-shelf-by-shelf-area-material-code': shelves,

    'stock-out/get-batch-nos': (place: Place & { materialNo: string }, { user }) =>
      availableRecords(place).map(record => ({
        ...packing(record, user.tenantVO.subIndustryItem === 'B'),
        id: keyOf('batch', record.id),
        batchNo: record.batchNo,
        shelfModelId: record.id,
        availableQuantity: stock.available(record),
        inventoryTypeCode: 'NORMAL',
        inventoryTypeName: '正常库存',
      })),
    'stock-out/query-available-quantity-by-batch-no': (line: Place & { materialNo: string; batchNo: string }) => {
      // Only the first matching record counts, even if the batch lies on several shelves. Without
      // a match the answer is undefined.
      const [record] = availableRecords(line).filter(({ batchNo }) => batchNo === line.batchNo)
      return record && { ...placeFields(record), availableQuantity: stock.available(record) }
    },
    'stock-out/get-serial-nos': ({ batchNo, materialNo, shelfModelId }: IssueBatch & { materialNo: string }) =>
      stock.records
        .filter(record => record.materialNo === materialNo && record.batchNo === batchNo)
        .filter(({ id }) => !shelfModelId || id === shelfModelId)
        .flatMap(({ id, serials }) => serials.map(serialNo => ({ serialNo, quantity: 1, shelfModelId: id }))),

    'stock-out/getStockByMaterialNo': ({ materialNo }: { materialNo: string }) => {
      // The set removes repeated factories: stock in two warehouses of one factory gives one
      // entry.
      const codes = new Set(availableRecords({ materialNo }).map(({ factoryCode }) => factoryCode))
      return [...codes].map(factoryCode => placeFields({ factoryCode }))
    },
    'stock-out/getStockOutData': ({ materialNo }: { materialNo: string }) => {
      const openIssues = issues.filter(
        ({ status, lines }) => ['todo', 'partial'].includes(status) && lines.some(line => line.materialNo === materialNo),
      )
      // Keeps this order of types and omits those without open documents. Two open shipments and
      // no other documents give a single entry with two numbers.
      return ['shipment', 'producePicking', 'otherStock'].flatMap(type => {
        const stockOutNoList = openIssues.filter(issue => issue.type === type).map(({ stockOutNo }) => stockOutNo)
        return stockOutNoList.length ? [{ type, stockOutNoList }] : []
      })
    },
    'stock-out/get-available-quantity-by-warehouse-code': (place: Place & { materialNo: string }) => ({
      availableQuantity: sum(availableRecords(place)),
    }),
    'stock-out/getAvailableQuantity': (place: Place & { materialNo: string }) => ({
      availableQuantity: sum(availableRecords(place)),
    }),

    'shelf-model/queryItemModelShelfByCode': ({ batchNo }: { batchNo: string }) => {
      // The batch number alone decides, and the first record with available stock is taken.
      const [record] = stock.records.filter(entry => entry.batchNo === batchNo && inStock(entry))
      return record && { ...stockFields([record]), id: record.id }
    },
    /** Issues goods without a document. */
    'stock-out/stock-order-out-work': (form: Place & { materialNo: string; batchNo?: string; currentQuantity: Quantity }) => {
      const from = recordsFor(form, { batchNo: form.batchNo })
      // No `line` is passed, so no document is updated. Without a fault the falsy result is
      // returned as the answer.
      const fault = book([{ materialNo: form.materialNo, from, quantity: Number(form.currentQuantity) }])
      return fault && refuse(400, fault)
    },
  }
}
