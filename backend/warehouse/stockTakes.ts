import { refuse } from '../answers'
import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf, unitFields } from './materials'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { round, sumOf, type Quantity } from './quantities'
import { auxiliary, isSamePlace, type Stock, type StockRecord } from './stock'

interface Count extends PlaceCodes {
  quantity: Quantity
  auxiliaryQuantity?: Quantity
  inventoryTypeCode?: string
}

/** A batch at a place, with its count. */
interface StockTakeRow extends PlaceCodes {
  id: string
  shelfId: string
  /** Empty if goods are counted without their batches. */
  batchNo: string
  /** Undefined if the batch was only found during the count. */
  recordId?: string
  count?: Count
}

export interface StockTakeLine {
  id: string
  itemCode: string
  availableQuantity: number
  rows: StockTakeRow[]
  checkQuantity?: Quantity
  batchNoList?: { id?: string; batchNo?: string; quantity: number; serialList: string[] }[]
}

export interface StockTake extends PlaceCodes {
  id: string
  taskNo: string
  /** "check": not started; "counted": in progress, or submitted; "confirmed": stock has been set to the counts. */
  inventoryState: string
  inventoryCategory: string
  materialProperties: string
  documentTime: string
  remark: string
  detailList: StockTakeLine[]
}

/** A count, as the form sends it. */
export interface CountEntry extends Count {
  stockDetailId: string
  stockShelfId: string
  batchNo?: string
}

/** A new stock take with the stock records that were selected for it. */
export interface NewStockTake extends Omit<PlaceCodes, 'factoryCode'> {
  faccode: string
  inventoryCategory: string
  materialProperties: string
  documentDate: string
  remark: string
  detailList: {
    materialNo: string
    batchVoList: (PlaceCodes & { batchNo: string; checkQuantity?: Quantity; auxiliaryCheckQuantity?: Quantity })[]
  }[]
}

export const stockTakeCategories: Record<string, string> = { month: '月度盘点', year: '年度盘点', random: '抽盘' }
export const qualities: Record<string, string> = { QUALIFIED: '合格品', PENDING: '待检品', DEFECTIVE: '不良品' }
const states: Record<string, string> = { check: '待盘点', counted: '盘点中', confirmed: '已盘点' }
/** Result of a count: less than, more than or equal to the stock. */
const resultOf = (difference: number) => (difference < 0 ? '盘亏' : difference > 0 ? '盘盈' : '盘平')

/** The stock takes of the factory, and the stock corrections that they post. */
export function createStockTakes(stock: Stock, { newId, newNumber }: Ids) {
  const stockTakes: StockTake[] = []
  const newRowIds = () => ({ id: newId('batchNoStock'), shelfId: newId('stockInShelf') })
  const rowOf = (record: StockRecord): StockTakeRow => ({
    ...newRowIds(),
    ...placeCodes(record),
    batchNo: record.batchNo,
    recordId: record.id,
  })

  /** Stock of a material at the place of a stock take. */
  const stockQuantityOf = (stockTake: StockTake, itemCode: string) =>
    sumOf(
      stock.at(stockTake).filter(({ materialNo }) => materialNo === itemCode),
      ({ quantity }) => quantity,
    )

  /** Adds a stock take with one line for each material. */
  function add(place: Partial<PlaceCodes>, records: StockRecord[], more: Partial<StockTake> = {}) {
    const detailList = [...new Set(records.map(({ materialNo }) => materialNo))].map((itemCode): StockTakeLine => {
      const materialRecords = records.filter(({ materialNo }) => materialNo === itemCode)
      const availableQuantity = sumOf(materialRecords, ({ quantity }) => quantity)
      return { id: newId('inventoryDetail'), itemCode, availableQuantity, rows: materialRecords.map(rowOf), batchNoList: [] }
    })
    const stockTake: StockTake = {
      ...placeCodes(placeFields(place)),
      id: newId('inventoryTask'),
      taskNo: newNumber('PD'),
      inventoryState: 'check',
      inventoryCategory: 'month',
      materialProperties: 'OWN',
      documentTime: timeText(0).slice(0, 10),
      remark: '',
      detailList,
      ...more,
    }
    stockTakes.unshift(stockTake)
    return stockTake
  }

  const addInitial = (place: Partial<PlaceCodes>, days: number, more: Partial<StockTake> = {}) =>
    add(place, stock.at(place), { documentTime: timeText(days * 24).slice(0, 10), ...more })
  addInitial({ factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: 'W101-A' }, 0, { remark: '月末盘点' })
  addInitial({ factoryCode: 'F1', warehouseCode: 'W102' }, 1)
  const lineSideTake = addInitial({ factoryCode: 'F1', warehouseCode: 'W103' }, 6, { inventoryState: 'counted' })
  // In the warehouse beside the production lines, batches are not kept apart.
  for (const { rows } of lineSideTake.detailList) for (const row of rows) row.batchNo = ''
  // Initial stock takes. Later ones are added above them.
  stockTakes.reverse()

  const recordOf = ({ recordId }: StockTakeRow) => stock.records.find(({ id }) => id === recordId)

  function rowView(row: StockTakeRow, itemCode: string) {
    const { count } = row
    const { quantity = 0, supplierName: vendorName = '' } = recordOf(row) ?? {}
    const material = materialOf(itemCode)!
    const difference = count && Number(count.quantity) - quantity
    // Goods can be counted on another shelf than the expected one.
    const { shelfAreaName, shelfAreaCode, shelfName, shelfCode } = placeFields(count ?? row)
    return {
      id: row.id,
      shelfAreaName,
      shelfName,
      batchNo: row.batchNo,
      quantity,
      auxiliaryQuantity: auxiliary(material, quantity),
      unitName: material.unitName,
      auxiliaryUnitName: material.auxiliaryUnitName,
      inventoryTypeCode: count?.inventoryTypeCode ?? 'NORMAL',
      inventoryTypeName: qualities[count?.inventoryTypeCode ?? ''] ?? '正常库存',
      vendorName,
      checkQuantity: count?.quantity,
      auxiliaryCheckQuantity: count?.auxiliaryQuantity,
      inventoryStatus: difference === undefined ? '' : resultOf(difference),
      // Only counted rows contain the ids and codes of the shelf.
      ...(count && {
        stockShelfId: row.shelfId,
        stockInShelfVO: { id: row.shelfId, shelfAreaName, shelfAreaCode, shelfName, shelfCode },
      }),
    }
  }

  /** A line with the fields of both services: the older one counts materials, the newer one each batch at its place. */
  function lineView({ rows, ...line }: StockTakeLine, stockTake: StockTake) {
    const { materialNo, modelName, modelSpec, hasSerials } = materialOf(line.itemCode)!
    // Until the stock take is submitted, the stock can change.
    const availableQuantity =
      stockTake.inventoryState === 'check' ? stockQuantityOf(stockTake, line.itemCode) : line.availableQuantity
    const isCounted = line.checkQuantity != null && line.checkQuantity !== ''
    return {
      ...line,
      availableQuantity,
      ...(isCounted && { inventoryResults: resultOf(Number(line.checkQuantity) - availableQuantity) }),
      itemName: modelName,
      itemSpecifiation: modelSpec,
      batchNoFlag: !!hasSerials,
      ...unitFields(materialNo),
      materialNo,
      modelCode: materialNo,
      modelName,
      modelSpec,
      materialProperties: stockTake.materialProperties,
      type: 'TAKE_TOCK',
      stockInNo: stockTake.taskNo,
      stockId: stockTake.id,
      stockDetailId: line.id,
      batchNoStockVOList: rows.map(row => rowView(row, line.itemCode)),
    }
  }

  const stockTakeView = (stockTake: StockTake) => ({
    ...stockTake,
    ...placeFields(stockTake),
    inventoryStateName: states[stockTake.inventoryState],
    inventoryCategoryName: stockTakeCategories[stockTake.inventoryCategory],
    materialPropertiesName: stockTake.materialProperties === 'CUSTOMER' ? '客供' : '自有',
    detailList: stockTake.detailList.map(line => lineView(line, stockTake)),
  })

  const findRow = (isWanted: (row: StockTakeRow) => boolean) => {
    for (const stockTake of stockTakes)
      for (const line of stockTake.detailList) {
        const row = line.rows.find(isWanted)
        if (row) return { stockTake, line, row }
      }
    return undefined
  }

  return {
    all: stockTakes,
    stockTakeView,
    findStockTake: (id: string) => stockTakes.find(stockTake => stockTake.id === id),

    /**
     * Stores a count. A confirmed stock take accepts no further counts. Without the id of a row, the row with the same batch and
     * place is used.
     */
    count({ stockDetailId, stockShelfId, batchNo = '', ...newCount }: CountEntry) {
      const stockTake = stockTakes.find(({ detailList }) => detailList.some(({ id }) => id === stockDetailId))
      const line = stockTake?.detailList.find(({ id }) => id === stockDetailId)
      if (!stockTake || !line) return refuse(404, '盘点明细不存在')
      if (stockTake.inventoryState === 'confirmed') return refuse(400, '盘点任务已完成，不能修改')
      const place = placeCodes(placeFields(newCount))
      if (!place.warehouseCode) return refuse(400, '仓库不存在')
      let row = line.rows.find(({ shelfId }) => shelfId === stockShelfId)
      const hasSameType = ({ count }: StockTakeRow) => !count || count.inventoryTypeCode === newCount.inventoryTypeCode
      row ??= line.rows.find(entry => entry.batchNo === batchNo && isSamePlace(entry.count ?? entry, place) && hasSameType(entry))
      if (!row) line.rows.push((row = { ...newRowIds(), ...place, batchNo }))
      const { quantity, auxiliaryQuantity, inventoryTypeCode } = newCount
      row.count = { ...place, quantity, auxiliaryQuantity, inventoryTypeCode }
      stockTake.inventoryState = 'counted'
      return undefined
    },

    /** Looks up a batch that is scanned for a stock take. Fails if it belongs to another material. */
    findBatch(batchNo: string, materialNo?: string) {
      const records = stock.records.filter(record => record.batchNo === batchNo)
      if (records.length && materialNo && records.every(record => record.materialNo !== materialNo))
        return refuse(400, `批次${batchNo}不属于该物料`)
      return { batchNo, materialNo }
    },

    /** Deletes the count of a row. Returns false if no stock take has the row. */
    removeCount(rowId: string): boolean {
      const match = findRow(({ id }) => id === rowId)
      if (!match) return false
      const { line, row } = match
      row.count = undefined
      if (!row.recordId) line.rows = line.rows.filter(other => other !== row)
      return true
    },

    /** Sets the stock to the counts. Batches that were not counted keep their stock. */
    confirm(stockTake: StockTake) {
      const countedRows = stockTake.detailList
        .flatMap(({ itemCode, rows }) => rows.map(row => ({ ...row, itemCode })))
        .filter(row => row.count)
      if (!countedRows.length) return refuse(400, '没有盘点数据')
      for (const { recordId } of countedRows) {
        const record = stock.records.find(({ id }) => id === recordId)
        if (record) record.quantity = 0
      }
      for (const { count, itemCode, batchNo, recordId } of countedRows) {
        const storedBatchNo = batchNo || stock.records.find(({ id }) => id === recordId)?.batchNo || stockTake.taskNo
        stock.put(count!, itemCode, storedBatchNo, Number(count!.quantity))
      }
      stockTake.inventoryState = 'confirmed'
      return undefined
    },

    /** Posts the counts of the older service, which are by material: the difference goes to the batch with the largest stock. */
    postMaterialCounts(stockTake: StockTake) {
      for (const { itemCode, checkQuantity } of stockTake.detailList) {
        const records = stock.at(stockTake).filter(({ materialNo }) => materialNo === itemCode)
        const largest = records.sort((one, other) => other.quantity - one.quantity)[0]
        if (largest)
          largest.quantity = round(
            Math.max(0, largest.quantity + Number(checkQuantity || 0) - stockQuantityOf(stockTake, itemCode)),
          )
      }
    },

    create({ faccode, detailList, documentDate, ...head }: NewStockTake) {
      const selectedRows = detailList.flatMap(({ materialNo, batchVoList }) => batchVoList.map(row => ({ ...row, materialNo })))
      const records = selectedRows.map(row =>
        stock.at(row).find(({ materialNo, batchNo }) => materialNo === row.materialNo && batchNo === row.batchNo),
      )
      if (!records.length || records.includes(undefined)) return refuse(400, '库存不存在')
      const { inventoryCategory, materialProperties, remark } = head
      const place = { ...placeCodes({ ...head, factoryCode: faccode }) }
      const stockTake = add(place, records as StockRecord[], {
        inventoryCategory,
        materialProperties,
        remark,
        ...(documentDate && { documentTime: documentDate }),
      })
      const rows = stockTake.detailList.flatMap(line => line.rows)
      selectedRows.forEach(({ checkQuantity, auxiliaryCheckQuantity }, at) => {
        const row = rows.find(({ recordId }) => recordId === records[at]!.id)!
        if (checkQuantity !== '' && checkQuantity != null)
          row.count = { ...placeCodes(row), quantity: checkQuantity, auxiliaryQuantity: auxiliaryCheckQuantity }
      })
      return { id: stockTake.id, taskNo: stockTake.taskNo }
    },
  }
}
