import type { QuantityPair, LiveService, Quantity, StoredShelf, Units, WorkPlace } from '@/business/warehouse/live/service'
import type { StockTakeTask } from '@/business/warehouse/service'
import type { Place } from '@/components/places'
import { sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** Stock of a batch, or of goods without batches, at one place, and its count. */
export interface TakeRow extends Partial<Place>, QuantityPair {
  id?: string
  batchNo?: string | null
  unitName?: string | null
  auxiliaryUnitName?: string | null
  checkQuantity?: Quantity
  auxiliaryCheckQuantity?: Quantity
  /** Result of the count compared with the books: "盘盈", "盘亏" or "盘平". */
  inventoryStatus?: string | null
  inventoryTypeCode?: string | null
  inventoryTypeName?: string | null
  vendorName?: string | null
  stockShelfId?: string | null
  /** Shelf on which the stock was found during the count. */
  stockInShelfVO?: StoredShelf | null
}

/** A material of a stock take. */
export interface TakeLine extends Units {
  id: string
  materialNo: string
  modelCode?: string
  modelName?: string
  modelSpec?: string
  materialProperties?: string
  type?: string
  /** "2": the material has no batches. */
  appInsertType?: string | null
  stockInNo?: string
  stockDetailId?: string
  stockInDetailId?: string
  stockId?: string
  stockInId?: string
  pendingQuantity?: Quantity
  auxiliarypendingQuantity?: Quantity
  batchNoStockVOList?: TakeRow[] | null
}

// unconfirmed: the codes of the place
export interface StockTake extends Omit<StockTakeTask, 'detailList'>, Partial<Place> {
  detailList?: TakeLine[] | null
}

/** Loads a stock take. The call is shared with the older pages, whose type differs. */
export const loadStockTake = async ({ inventory }: LiveService, id: string) =>
  (await inventory.queryInventoryById({ id })).data as StockTake | null

// unconfirmed: that this call books the counts
/** Confirms a stock take: the counts become the stock. */
export const confirmStockTake = ({ inventory }: LiveService, stockTake: StockTake) =>
  inventory.updateInventoryTask({ ...stockTake, inventoryState: 'confirmed' } as StockTakeTask)

/** A confirmed stock take accepts no further counts. */
export const isDone = ({ inventoryState }: StockTake) => inventoryState === 'confirmed'

/** Whether the row has been counted. A count of 0 is valid: the goods are missing. */
export const isCounted = ({ auxiliaryUnitCode }: TakeLine, { checkQuantity, auxiliaryCheckQuantity }: TakeRow) =>
  !isNull(checkQuantity) && (!auxiliaryUnitCode || !isNull(auxiliaryCheckQuantity))

/** Filters the rows of lines. Lines without any remaining row are left out. */
export const linesWith = (lines: TakeLine[], isIncluded: (line: TakeLine, row: TakeRow) => boolean): TakeLine[] =>
  lines.flatMap(line => {
    const rows = (line.batchNoStockVOList ?? []).filter(row => isIncluded(line, row))
    return rows.length ? [{ ...line, batchNoStockVOList: rows }] : []
  })

export const rowsOf = (lines: TakeLine[]) => lines.flatMap(line => line.batchNoStockVOList ?? [])

/** Identifies a row by its id, or by batch, quality type and shelf if the service sends no id. */
const rowKey = ({ id, batchNo, inventoryTypeCode, shelfAreaName, shelfName }: TakeRow) =>
  id ?? JSON.stringify([batchNo, inventoryTypeCode, shelfAreaName, shelfName])

/** Current state of a line, and of one of its rows. Undefined if one of them no longer exists. */
export function currentStateOf(stockTake: StockTake | null, line: TakeLine, row?: TakeRow) {
  const currentLine = stockTake?.detailList?.find(({ id, materialNo }) => id === line.id && materialNo === line.materialNo)
  const currentRow = row && currentLine?.batchNoStockVOList?.find(other => rowKey(other) === rowKey(row))
  return currentLine && (currentRow || !row) ? { line: currentLine, row: currentRow } : undefined
}

/** Number of counted rows, and their total quantities. */
export function countSummary(lines: TakeLine[]) {
  const rows = rowsOf(linesWith(lines, isCounted))
  const total = sumOf(rows, ({ checkQuantity }) => checkQuantity)
  const auxiliaryTotal = sumOf(rows, ({ auxiliaryCheckQuantity }) => auxiliaryCheckQuantity)
  return { count: rows.length, total: `${total}/${auxiliaryTotal}` }
}

const searchFields = ['modelCode', 'materialNo', 'modelName', 'modelSpec'] as const

/** Whether goods that are added to a line get a batch number. */
export const hasBatches = (line: TakeLine) =>
  line.appInsertType !== '2' && (!rowsOf([line]).length || rowsOf([line]).some(({ batchNo }) => batchNo))

/** Lines with a text in their material or in one of their batch numbers. */
export const linesContaining = (lines: TakeLine[], text: string) =>
  lines.filter(line =>
    [...searchFields.map(field => line[field]), ...rowsOf([line]).map(({ batchNo }) => batchNo)].some(value =>
      // A service may give codes as numbers.
      String(value ?? '').includes(text),
    ),
  )

/** Stock of a scanned batch, which may be on several shelves. The label may also contain the material. */
export const rowsWithBatch = (lines: TakeLine[], batchNo: string, itemCode = '') =>
  lines
    .filter(({ materialNo, modelCode }) => !itemCode || [materialNo, modelCode].map(String).includes(itemCode))
    .flatMap(line => rowsOf([line]).flatMap(row => (String(row.batchNo) === batchNo ? [{ line, row }] : [])))

/** Code and name of the factory or warehouse: of the first place that has its code, else of the first that has its name. */
function levelOf(level: 'factory' | 'warehouse', places: (Partial<Place> | null | undefined)[]) {
  const [code, name] = [`${level}Code`, `${level}Name`] as const
  const match = places.find(place => place?.[code]) ?? places.find(place => place?.[name])
  return { code: match?.[code] ?? '', name: match?.[name] ?? '' }
}

/**
 * The warehouse in which a count is booked: that of the counted stock, else of the stock take. If its codes are incomplete, it is
 * the one where the user works. Undefined if the user works in another one, or in none.
 */
export function warehouseOf(stockTake: StockTake, row: TakeRow | undefined, userPlace: WorkPlace): WorkPlace | undefined {
  const places = [row, row?.stockInShelfVO, stockTake]
  const [factory, warehouse] = [levelOf('factory', places), levelOf('warehouse', places)]
  if (factory.code && warehouse.code)
    return {
      factoryCode: factory.code,
      factoryName: factory.name,
      warehouseCode: warehouse.code,
      warehouseName: warehouse.name,
    }
  const fits = ({ code, name }: typeof factory, userCode: string, userName: string) =>
    code ? code === userCode : !name || name === userName
  const isUserWarehouse =
    fits(factory, userPlace.factoryCode, userPlace.factoryName) &&
    fits(warehouse, userPlace.warehouseCode, userPlace.warehouseName)
  return userPlace.warehouseCode && isUserWarehouse ? userPlace : undefined
}
