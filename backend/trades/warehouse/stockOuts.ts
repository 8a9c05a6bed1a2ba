import type { PageQuestion, StockOutListQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { dropPosted, enteredFields, issuesFrom, leftOf, processor } from '../../warehouse/issueEntries'
import { materialOf, unitFields } from '../../warehouse/materials'
import { pathOf, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf, type Quantity } from '../../warehouse/quantities'
import { auxiliary, stockFields, type StockRecord } from '../../warehouse/stock'
import { allSuppliers } from '../../warehouse/suppliers'
import { proposalFor, workLine, type Issue, type IssueBatch, type IssueLine } from '../../warehouse/issues'

interface Work {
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

/** The newer warehouse also names where somebody works. */
interface WorkQuestion {
  stockOutNo: string
  defaultWarehouseCode?: string
}

interface Place extends Partial<PlaceCodes> {
  materialNo?: string
  stockOutCreateRelationId?: string
}

const statusNames = { draft: '草稿', todo: '待出库', partial: '部分出库', checking: '审核中', done: '已出库', close: '已关闭' }
const partnerFields: Record<string, string> = { shipment: 'customerName', producePicking: 'workshopName' }

/** The pieces that were named for a batch, on this visit and before. */
function serialsOf({ draft }: IssueLine, batch: IssueBatch) {
  const held = draft?.batches.find(
    ({ shelfModelId, batchNo }) =>
      batchNo === batch.batchNo && (!shelfModelId || !batch.shelfModelId || shelfModelId === batch.shelfModelId),
  )
  const known = held?.stockOutWorkSerialCommandList ?? []
  const numbers = known.map(({ serialNo }) => serialNo)
  return [...known, ...(batch.stockOutWorkSerialCommandList ?? []).filter(({ serialNo }) => !numbers.includes(serialNo))]
}

/** Small packs of so many grams, where tenants weigh what has no pieces; else boxes. */
export function packing({ materialNo, quantity }: Pick<StockRecord, 'materialNo' | 'quantity'>, isWeighed: boolean) {
  const { unitName, coefficient } = materialOf(materialNo)!
  const grammage = isWeighed ? Number(unitName === '千克' && 250) : Number((1 / coefficient).toFixed(2))
  return { grammage, unitNum: grammage && Math.ceil((quantity * (isWeighed ? 1000 : 1)) / grammage) }
}

/** What no batch was named for. */
const restOf = (quantity: Quantity, batches: IssueBatch[]) => round(Number(quantity) - sumOf(batches, batch => batch.quantity))

export const stockOuts: Trade = ({ stock, issues: all, keyOf }) => {
  const { issues, find, recordsFor, book, settle } = all
  const allLines = () => issues.flatMap(issue => issue.lines)

  const shown = ({ id, stockOutNo, type, status, materialProperties, billDate, partner, head }: Issue) => ({
    ...head,
    id,
    stockOutNo,
    status,
    materialProperties,
    billDate,
    [partnerFields[type] ?? 'supplierName']: partner,
  })

  const listOf = (type: string) => (query: Partial<StockOutListQuery> & PageQuestion & { keyWordScan?: string }) => {
    const { status, statusList, materialProperties, startTime, endTime = '', keyWord = '', keyWordScan = keyWord } = query
    const found = issues.filter(
      issue =>
        issue.type === type &&
        (status ? issue.status === status : !statusList?.length || statusList.includes(issue.status)) &&
        (!materialProperties || issue.materialProperties === materialProperties) &&
        (!startTime || (issue.billDate >= startTime && issue.billDate <= endTime)) &&
        issue.stockOutNo.includes(keyWordScan),
    )
    return pageOf(found.map(shown), query)
  }

  function work(issue: Issue | undefined, proposes = false) {
    return (
      issue && {
        ...shown(issue),
        stockOutWorkDetailVoList: issue.lines
          .filter(({ wanted, issued }) => issued < wanted)
          .map(line => workLine(issue, line, all, proposes)),
      }
    )
  }

  /** The same for the newer warehouse: what was entered stands in place of what was left for later. */
  function workIn(issue: Issue | undefined, warehouseCode: string) {
    if (!issue) return undefined
    const lines = issuesFrom(issue, warehouseCode) ? issue.lines.filter(line => leftOf(line) > 0) : []
    const entered = lines.map(line => ({ ...workLine(issue, line, all, false), ...enteredFields(line, warehouseCode) }))
    return {
      ...shown(issue),
      ...(issue.type === 'outSourceIssue' && processor),
      outQuantityTotal: sumOf(entered, line => line.temporaryStorageStockOutQuantity),
      auxiliaryOutQuantityTotal: sumOf(entered, line => line.auxiliaryQuantity),
      stockOutWorkDetailVoList: entered,
    }
  }

  function stockOutWork({ operationType, stockOutId, stockOutNo, stockOutWorkDetailCommandList }: Work) {
    const issue = find(stockOutNo)
    // Goods that are scanned one by one name a line in place of the document.
    const isNamed = issue?.id === stockOutId || issue?.lines.some(({ workId }) => workId === stockOutId)
    if (!issue || !isNamed) return refuse(404, '单据不存在')
    if (!['todo', 'partial'].includes(issue.status)) return refuse(400, `单据${stockOutNo}已出库，请刷新`)
    const sent = stockOutWorkDetailCommandList.map(command => ({
      command,
      line: issue.lines.find(({ workId }) => workId === command.stockOutCreateRelationId)!,
      batches: command.stockOutWorkBatchCommandList ?? [],
    }))
    if (sent.some(({ line }) => !line)) return refuse(400, '单据明细不存在')
    if (operationType === 'draft') {
      for (const { command, line, batches } of sent) {
        Object.assign(line, placeFields({ ...line, ...command }))
        const kept = batches.map(batch => ({
          ...batch,
          stockOutWorkSerialCommandList: serialsOf(line, batch),
          stockOutSerialTemporaryStorageDomainList: [],
        }))
        line.draft = { quantity: command.currentQuantity, batches: kept }
      }
      return undefined
    }
    const fault = book(
      sent.flatMap(({ command, line, batches }) =>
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
    for (const { command, line } of sent) {
      line.issued = round(line.issued + Number(command.currentQuantity))
      line.draft = undefined
      dropPosted(line, command)
    }
    settle(issue)
    return undefined
  }

  function issuedLine(line: IssueLine) {
    const material = materialOf(line.materialNo)!
    const { modelName, modelSpec } = material
    return {
      ...unitFields(line.materialNo),
      auxiliaryStockOutQuantity: auxiliary(material, line.wanted),
      auxiliaryAlreadyStockOutQuantity: auxiliary(material, line.issued),
      ...line.entered,
      ...placeFields(line),
      id: line.id,
      materialNo: line.materialNo,
      modelName,
      modelSpec,
      alreadyStockOutQuantity: line.issued,
      stockOutQuantity: line.wanted,
      status: line.issued >= line.wanted ? 'done' : line.issued ? 'partial' : 'todo',
      serialNoStockVOList: line.taken.flatMap(({ serials }) => serials).map(serialNo => ({ serialNo })),
      stockOutShelfModelVOList: line.taken.map(({ batchNo, quantity, serials }) => ({
        batchNoStockString: batchNo,
        stockInQuantity: quantity,
        serialNoStockVOList: serials.map(serialNo => ({ serialNo })),
      })),
    }
  }

  /** The places below a code in which the material lies; without a material all of them. */
  const placesBelow =
    (code: string, name: string) =>
    ({ materialNo, ...place }: Place) => {
      const path = pathOf(place)
      const wanted = materialNo ?? allLines().find(({ workId }) => workId === place.stockOutCreateRelationId)?.materialNo
      const holds = (below: Partial<PlaceCodes>) => stock.at(below).some(record => !wanted || record.materialNo === wanted)
      return (path[path.length - 1]?.below ?? [])
        .filter(below => holds({ ...place, [code]: below.code }))
        .map(below => ({ [code]: below.code, [name]: below.name }))
    }
  const warehouses = placesBelow('warehouseCode', 'warehouseName')
  const shelfAreas = placesBelow('shelfAreaCode', 'shelfAreaName')
  const shelves = placesBelow('shelfCode', 'shelfName')

  const inStock = (record: StockRecord) => stock.available(record) > 0
  const lying = (place: Place & { materialNo: string }) => recordsFor(place).filter(inStock)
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
    'stock-out/query-scrap-out-list': ({ type = 'scrapOut', ...query }: PageQuestion & { type?: string }) => listOf(type)(query),
    'stock-out/query-search-condition': () => ({
      stockOutStatusList: Object.entries(statusNames).map(([code, label]) => ({ code, label })),
    }),
    'basic/queryVendorList': () => allSuppliers,
    // Whoever tries the app has no labels with which to confirm a batch.
    'strategySet/queryOneByCode/batchFifo': () => ({ status: 'N' }),

    'stock-out/query-work-info': ({ stockOutNo, defaultWarehouseCode }: WorkQuestion) =>
      defaultWarehouseCode === undefined ? work(find(stockOutNo)) : workIn(find(stockOutNo), defaultWarehouseCode),
    'stock-out/query-work-info-app': ({ stockOutNo }: { stockOutNo: string }) => work(find(stockOutNo), true),
    'stock-out/scan-query-work-info': ({ holderCode }: { holderCode: string }) =>
      work(issues.find(issue => issue.holderCode === holderCode && issue.status !== 'done')),
    'stock-out/query-work-info-app-batch': (asked: Place & { stockOutDetailId: string; materialNo: string }) => {
      const line = allLines().find(({ id }) => id === asked.stockOutDetailId)
      if (!line) return refuse(404, '单据明细不存在')
      return proposalFor(asked.materialNo, lying(asked), leftOf(line))
    },
    'stock-out/stock-out-work': stockOutWork,
    'stock-out/query-info': ({ stockOutNo }: { stockOutNo: string }) => {
      const issue = find(stockOutNo)
      return issue && { ...shown(issue), stockOutDetailVoList: issue.lines.map(issuedLine) }
    },

    'stock-out/get-warehouse-by-factory-code': warehouses,
    'stock-out/get-warehouse-by-factory-material-code': warehouses,
    'stock-out/get-shelf-area-by-warehouse-code': shelfAreas,
    'stock-out/get-shelf-area-by-warehouse-material-code': shelfAreas,
    'stock-out/get-shelf-by-shelf-area-code': shelves,
    'stock-out/get-shelf-by-shelf-area-material-code': shelves,

    'stock-out/get-batch-nos': (place: Place & { materialNo: string }, { user }) =>
      lying(place).map(record => ({
        ...packing(record, user.tenantVO.subIndustryItem === 'B'),
        id: keyOf('batch', record.id),
        batchNo: record.batchNo,
        shelfModelId: record.id,
        availableQuantity: stock.available(record),
        inventoryTypeCode: 'NORMAL',
        inventoryTypeName: '正常库存',
      })),
    'stock-out/query-available-quantity-by-batch-no': (line: Place & { materialNo: string; batchNo: string }) => {
      const [record] = lying(line).filter(({ batchNo }) => batchNo === line.batchNo)
      return record && { ...placeFields(record), availableQuantity: stock.available(record) }
    },
    'stock-out/get-serial-nos': ({ batchNo, materialNo, shelfModelId }: IssueBatch & { materialNo: string }) =>
      stock.records
        .filter(record => record.materialNo === materialNo && record.batchNo === batchNo)
        .filter(({ id }) => !shelfModelId || id === shelfModelId)
        .flatMap(({ id, serials }) => serials.map(serialNo => ({ serialNo, quantity: 1, shelfModelId: id }))),

    'stock-out/getStockByMaterialNo': ({ materialNo }: { materialNo: string }) => {
      const codes = new Set(lying({ materialNo }).map(({ factoryCode }) => factoryCode))
      return [...codes].map(factoryCode => placeFields({ factoryCode }))
    },
    'stock-out/getStockOutData': ({ materialNo }: { materialNo: string }) => {
      const waiting = issues.filter(
        ({ status, lines }) => ['todo', 'partial'].includes(status) && lines.some(line => line.materialNo === materialNo),
      )
      return ['shipment', 'producePicking', 'otherStock'].flatMap(type => {
        const stockOutNoList = waiting.filter(issue => issue.type === type).map(({ stockOutNo }) => stockOutNo)
        return stockOutNoList.length ? [{ type, stockOutNoList }] : []
      })
    },
    'stock-out/get-available-quantity-by-warehouse-code': (place: Place & { materialNo: string }) => ({
      availableQuantity: sum(lying(place)),
    }),
    'stock-out/getAvailableQuantity': (place: Place & { materialNo: string }) => ({ availableQuantity: sum(lying(place)) }),

    'shelf-model/queryItemModelShelfByCode': ({ batchNo }: { batchNo: string }) => {
      const [record] = stock.records.filter(entry => entry.batchNo === batchNo && inStock(entry))
      return record && { ...stockFields([record]), id: record.id }
    },
    /** Goods that leave without a document. */
    'stock-out/stock-order-out-work': (form: Place & { materialNo: string; batchNo?: string; currentQuantity: Quantity }) => {
      const from = recordsFor(form, { batchNo: form.batchNo })
      const fault = book([{ materialNo: form.materialNo, from, quantity: Number(form.currentQuantity) }])
      return fault && refuse(400, fault)
    },
  }
}
