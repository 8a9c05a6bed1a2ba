import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { enteredFields, entriesIn, issuesFrom, leftOf, type IssueEntry } from '../../warehouse/issueEntries'
import { proposal, type Issue, type IssueLine } from '../../warehouse/issues'
import { materialOf, unitFields } from '../../warehouse/materials'
import { placeCodes, placeFields, placeWithCode, type PlaceCodes } from '../../warehouse/places'
import { sumOf, type Quantity } from '../../warehouse/quantities'
import { auxiliary, type StockRecord } from '../../warehouse/stock'

interface MaterialAt extends PlaceCodes {
  materialNo: string
  batchNo?: string
}

type Batch = Pick<Partial<IssueEntry>, 'batchNo' | 'osWarehouseCode'>

interface Counted {
  quantity: Quantity
  auxiliaryQuantity: Quantity
}

interface LineOf extends MaterialAt {
  osWarehouseCode?: string | null
  stockOutId: string
  stockOutCreateRelationId: string
}

/** Of what a production asked for, so many percent more may leave. */
const overIssue = 10

/** What the newer warehouse keeps of a document by which goods leave, until it is posted. */
export const stockOutEntries: Trade = ({ stock, issues: all, newId }) => {
  const { issues, recordsFor } = all
  const available = (records: StockRecord[]) => sumOf(records, stock.available)
  const lying = (place: MaterialAt) => recordsFor(place, { batchNo: place.batchNo }).filter(record => stock.available(record) > 0)
  const find = (stockOutId: string) => issues.find(({ id }) => id === stockOutId)
  const lineIn = (issue: Issue | undefined, workId: string) => issue?.lines.find(line => line.workId === workId)

  const isSame = (one: PlaceCodes & { batchNo?: string }, other: IssueEntry) =>
    (one.batchNo ?? '') === other.batchNo && one.shelfAreaCode === other.shelfAreaCode && one.shelfCode === other.shelfCode

  /** Puts entries in the place of others, unless more would leave than is there or may leave. */
  function keep(issue: Issue | undefined, line: IssueLine | undefined, entries: IssueEntry[], instead: IssueEntry[]) {
    if (!issue || !line) return refuse(404, '单据明细不存在')
    if (!['todo', 'partial'].includes(issue.status)) return refuse(400, `单据${issue.stockOutNo}已出库，请刷新`)
    const short = entries.find(entry => Number(entry.quantity) > available(lying({ ...entry, materialNo: line.materialNo })))
    if (short) return refuse(400, `物料${line.materialNo}可用库存不足`)
    const kept = [...(line.entries ?? []).filter(entry => !instead.includes(entry)), ...entries]
    const limit = leftOf(line) + (issue.type === 'producePicking' ? (line.wanted * overIssue) / 100 : 0)
    if (sumOf(kept, ({ quantity }) => quantity) > limit) return refuse(400, `物料${line.materialNo}出库数量超过申请数量`)
    line.entries = kept
    return undefined
  }

  const entry = (id: string | undefined, place: PlaceCodes & Batch, { quantity, auxiliaryQuantity }: Counted): IssueEntry => ({
    id: id || newId(place.batchNo ? 'stockOutBatchNoStock' : 'stockTempStorage'),
    batchNo: place.batchNo ?? '',
    ...placeCodes(place),
    quantity,
    auxiliaryQuantity,
    osWarehouseCode: place.osWarehouseCode,
  })

  /** The entry with that id, wherever it is. */
  function entryWith(id: string) {
    for (const issue of issues)
      for (const line of issue.lines) {
        const known = line.entries?.find(kept => kept.id === id)
        if (known) return { issue, line, known }
      }
    return undefined
  }
  const isGone = () => refuse(404, '该记录已被删除，请刷新')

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
      const issue = all.find(stockOutNo)
      const lines = issue && issuesFrom(issue, defaultWarehouseCode) ? issue.lines : []
      return lines
        .filter(line => (dataType === '0' ? entriesIn(line, defaultWarehouseCode).length : leftOf(line) > 0))
        .map(line => {
          const { modelName, modelSpec } = materialOf(line.materialNo)!
          const { workId: id, materialNo, wanted: stockOutQuantity, issued: alreadyStockOutQuantity } = line
          const head = { id, stockOutId: issue!.id, stockOutDetailId: line.id, materialNo, modelName, modelSpec }
          return { ...head, stockOutQuantity, alreadyStockOutQuantity, ...enteredFields(line, defaultWarehouseCode) }
        })
    },
    'stock-out/update-and-release-reserved-quantity': ({ stockOutWorkDetailCommandList }: Record<string, MaterialAt[]>) => {
      for (const { materialNo, ...place } of stockOutWorkDetailCommandList)
        for (const record of stock.at(place)) if (record.materialNo === materialNo) record.reserved = 0
    },

    'stock-out/add-stock-out-pending-data': ({
      stockOutId,
      stockOutCreateRelationId,
      stockBatchNoTempCommandList,
      ...place
    }: LineOf & { stockBatchNoTempCommandList: (MaterialAt & Counted & { stockOutBatchNoStockId: string })[] }) => {
      const line = lineIn(find(stockOutId), stockOutCreateRelationId)
      const sent = stockBatchNoTempCommandList.map(batch => entry(batch.stockOutBatchNoStockId, { ...place, ...batch }, batch))
      return keep(find(stockOutId), line, sent, line ? entriesIn(line, place.warehouseCode) : [])
    },
    'stock-out/update-or-save-stock-temp': ({
      stockOutId,
      stockOutCreateRelationId,
      stockTempStorageId,
      currentQuantity: quantity,
      auxiliaryCurrentQuantity: auxiliaryQuantity,
      ...place
    }: LineOf & { stockTempStorageId: string; currentQuantity: Quantity; auxiliaryCurrentQuantity: Quantity }) => {
      const line = lineIn(find(stockOutId), stockOutCreateRelationId)
      const known = line ? entriesIn(line, place.warehouseCode) : []
      if (stockTempStorageId && !known.some(({ id }) => id === stockTempStorageId)) return isGone()
      if (known.some(({ batchNo }) => batchNo)) return refuse(400, '该物料已按批次出库，请刷新')
      return keep(find(stockOutId), line, [entry(stockTempStorageId, place, { quantity, auxiliaryQuantity })], known)
    },
    'stock-out/update-or-save-single-batch-no-temp': ({
      stockOutBatchNoStockId,
      quantity,
      auxiliaryQuantity,
    }: Counted & { stockOutBatchNoStockId: string }) => {
      const found = entryWith(stockOutBatchNoStockId)
      if (!found) return isGone()
      return keep(found.issue, found.line, [{ ...found.known, quantity, auxiliaryQuantity }], [found.known])
    },
    'stock-out/delete-stock-temp': ({
      stockOutBatchNoStockId,
      stockTempStorageId,
    }: Partial<Record<'stockOutBatchNoStockId' | 'stockTempStorageId', string>>) => {
      const found = entryWith(stockOutBatchNoStockId ?? stockTempStorageId ?? '')
      if (!found) return isGone()
      found.line.entries = found.line.entries!.filter(kept => kept !== found.known)
      return undefined
    },

    'stock-out/query-out-batch-info': ({ stockOutId, batchNo, materialNo, factoryCode, warehouseCode }: LineOf) => {
      const lines = find(stockOutId)?.lines.filter(line => leftOf(line) > 0 && (!materialNo || line.materialNo === materialNo))
      const place = { factoryCode, warehouseCode, shelfAreaCode: '', shelfCode: '', batchNo }
      for (const line of lines ?? []) {
        const [record] = lying({ ...place, materialNo: line.materialNo })
        if (!record) continue
        const applied = inBothUnits(line.materialNo, Math.min(leftOf(line), stock.available(record)))
        return {
          ...unitFields(line.materialNo),
          ...placeFields(record),
          materialNo: line.materialNo,
          batchNo,
          inventoryTypeCode: 'NORMAL',
          inventoryTypeName: '正常库存',
          applyQuantity: applied.quantity,
          auxiliaryApplyQuantity: applied.auxiliaryQuantity,
        }
      }
      return refuse(400, `批次${batchNo}不属于该单据或不在当前仓库`)
    },
    'stock-out-app/update-or-save-single-batch-no-temp': ({
      stockOutId,
      createRelationIdList,
      ...batch
    }: LineOf & Counted & { createRelationIdList: string[] }) => {
      const issue = find(stockOutId)
      const line = issue?.lines.find(
        ({ workId, materialNo }) => materialNo === batch.materialNo && createRelationIdList.includes(workId),
      )
      const known = line ? entriesIn(line, batch.warehouseCode) : []
      if (known.some(({ batchNo }) => !batchNo)) return refuse(400, '该物料已按数量出库，请先删除')
      const same = known.filter(kept => isSame(batch, kept))
      return keep(issue, line, [entry(same[0]?.id, batch, batch)], same)
    },

    'stock-out/get-app-batch-nos': (place: MaterialAt) =>
      lying(place).map(record => ({
        ...placeFields(record),
        batchNo: record.batchNo,
        inventoryTypeCode: 'NORMAL',
        availableQuantity: stock.available(record),
        auxiliaryStockQuantity: inBothUnits(place.materialNo, stock.available(record)).auxiliaryQuantity,
        stockInDate: record.since.slice(0, 10),
      })),
    'stock-out/query-recommend-batch-no-info': ({ createRelationId, ...place }: MaterialAt & { createRelationId: string }) => {
      const line = issues.flatMap(({ lines }) => lines).find(({ workId }) => workId === createRelationId)
      return proposal(lying(place), line ? leftOf(line) : 0).map(({ quantity, ...batch }) => ({
        ...batch,
        ...inBothUnits(place.materialNo, quantity),
        inventoryTypeCode: 'NORMAL',
      }))
    },
    'stock-out/query-inventory-type-list': () => [{ code: 'NORMAL', name: '正常库存' }],
    'stock-out/query-quantity-info': (place: MaterialAt) => {
      const { quantity, auxiliaryQuantity } = inBothUnits(place.materialNo, available(lying(place)))
      return { stockQuantity: quantity, auxiliaryStockQuantity: auxiliaryQuantity }
    },
    'stock-out/query-valid-stock-out-quantity': ({
      batchInfoQueryVOList: [batch],
      ...place
    }: MaterialAt & { batchInfoQueryVOList: { batchNo: string }[] }) => ({
      validStockOutQuantity: available(lying({ ...place, batchNo: batch?.batchNo })),
    }),
    'stock-out/query-wait-out-quantity': ({ stockOutId, materialNo }: LineOf) => ({
      waitOutQuantity: sumOf(find(stockOutId)?.lines.filter(line => line.materialNo === materialNo) ?? [], leftOf),
    }),
    'stock-out/verify-over-in-out-quantity': ({ compareQuantity, stockQuantity }: Record<string, Quantity>) => ({
      verifyPassed: Number(stockQuantity) <= Number(compareQuantity) * (1 + overIssue / 100),
      percent: overIssue,
    }),

    'stock-out/query-shelf-single': ({ warehouseCode, shelfCode }: PlaceCodes) => {
      const found = placeWithCode(shelfCode)
      return found?.warehouseCode === warehouseCode && found.shelfCode ? found : undefined
    },
    'stock-out/query-shelf-area-single': ({ warehouseCode, shelfAreaCode }: PlaceCodes) => {
      const found = placeWithCode(shelfAreaCode)
      return found?.warehouseCode === warehouseCode ? found : undefined
    },
  }
}
