import type { Counted, LiveService, Quantity, StoredShelf, Units, WorkPlace } from '@/business/warehouse/live/service'
import type { StockTakeTask } from '@/business/warehouse/service'
import type { Place } from '@/components/places'
import { sumOf } from '@/utils/decimal'
import { isNull } from '@/utils/tool'

/** What lies of one batch at one place, or of goods without batches, and what was counted there. */
export interface TakeRow extends Partial<Place>, Counted {
  id?: string
  batchNo?: string | null
  unitName?: string | null
  auxiliaryUnitName?: string | null
  checkQuantity?: Quantity
  auxiliaryCheckQuantity?: Quantity
  /** How the count compares with the books: "盘盈", "盘亏" or "盘平". */
  inventoryStatus?: string | null
  inventoryTypeCode?: string | null
  inventoryTypeName?: string | null
  vendorName?: string | null
  stockShelfId?: string | null
  /** Where it was found. */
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
  /** "2": it is kept without batches. */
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

// unconfirmed: the codes of its place
export interface Take extends Omit<StockTakeTask, 'detailList'>, Partial<Place> {
  detailList?: TakeLine[] | null
}

/** The same call answers both generations of pages. */
export const loadTake = async ({ inventory }: LiveService, id: string) =>
  (await inventory.queryInventoryById({ id })).data as Take | null

// unconfirmed: that this call takes over the counts
/** The stock is from now on what was counted. */
export const confirmTake = ({ inventory }: LiveService, take: Take) =>
  inventory.updateInventoryTask({ ...take, inventoryState: 'confirmed' } as StockTakeTask)

/** Nothing is counted any more. */
export const isDone = ({ inventoryState }: Take) => inventoryState === 'confirmed'

/** None is a count: goods that are missing. */
export const isCounted = ({ auxiliaryUnitCode }: TakeLine, { checkQuantity, auxiliaryCheckQuantity }: TakeRow) =>
  !isNull(checkQuantity) && (!auxiliaryUnitCode || !isNull(auxiliaryCheckQuantity))

/** The lines with those of their rows that are wanted. A line without any is left out. */
export const linesWith = (lines: TakeLine[], isWanted: (line: TakeLine, row: TakeRow) => boolean): TakeLine[] =>
  lines.flatMap(line => {
    const rows = (line.batchNoStockVOList ?? []).filter(row => isWanted(line, row))
    return rows.length ? [{ ...line, batchNoStockVOList: rows }] : []
  })

export const rowsOf = (lines: TakeLine[]) => lines.flatMap(line => line.batchNoStockVOList ?? [])

/** Where a service gives its rows no ids, a batch and its place tell them apart. */
const rowKey = ({ id, batchNo, inventoryTypeCode, shelfAreaName, shelfName }: TakeRow) =>
  id ?? JSON.stringify([batchNo, inventoryTypeCode, shelfAreaName, shelfName])

/** A line and one of its rows as they are now. */
export function sameIn(take: Take | null, line: TakeLine, row?: TakeRow) {
  const found = take?.detailList?.find(({ id, materialNo }) => id === line.id && materialNo === line.materialNo)
  const foundRow = row && found?.batchNoStockVOList?.find(other => rowKey(other) === rowKey(row))
  return found && (foundRow || !row) ? { line: found, row: foundRow } : undefined
}

/** What was counted so far: in how many rows, and together. */
export function countedSoFar(lines: TakeLine[]) {
  const rows = rowsOf(linesWith(lines, isCounted))
  const total = sumOf(rows, ({ checkQuantity }) => checkQuantity)
  const auxiliaryTotal = sumOf(rows, ({ auxiliaryCheckQuantity }) => auxiliaryCheckQuantity)
  return { count: rows.length, total: `${total}/${auxiliaryTotal}` }
}

const fields = ['modelCode', 'materialNo', 'modelName', 'modelSpec'] as const

/** Whether goods that are found belong to a batch. */
export const hasBatches = (line: TakeLine) =>
  line.appInsertType !== '2' && (!rowsOf([line]).length || rowsOf([line]).some(({ batchNo }) => batchNo))

/** The lines in which a text stands: of the material, or of one of its batches. */
export const linesLike = (lines: TakeLine[], text: string) =>
  lines.filter(line =>
    [...fields.map(field => line[field]), ...rowsOf([line]).map(({ batchNo }) => batchNo)].some(value =>
      // A service may give codes as numbers.
      String(value ?? '').includes(text),
    ),
  )

/** The stock that a batch label stands for; one batch may lie on several shelves. A label may name its material too. */
export const rowsWithBatch = (lines: TakeLine[], batchNo: string, itemCode = '') =>
  lines
    .filter(({ materialNo, modelCode }) => !itemCode || [materialNo, modelCode].map(String).includes(itemCode))
    .flatMap(line => rowsOf([line]).flatMap(row => (String(row.batchNo) === batchNo ? [{ line, row }] : [])))

/** What the records of a count say of the factory, or of the warehouse, the nearest first: its code, or only its name. */
function knownOf(level: 'factory' | 'warehouse', places: (Partial<Place> | null | undefined)[]) {
  const [code, name] = [`${level}Code`, `${level}Name`] as const
  const known = places.find(place => place?.[code]) ?? places.find(place => place?.[name])
  return { code: known?.[code] ?? '', name: known?.[name] ?? '' }
}

/**
 * The warehouse under which a count is kept: that of the counted stock, else that of the take. What these leave open is where the
 * user works, unless he works elsewhere. Nothing: he does, or works nowhere yet.
 */
export function warehouseOf(take: Take, row: TakeRow | undefined, here: WorkPlace): WorkPlace | undefined {
  const places = [row, row?.stockInShelfVO, take]
  const [factory, warehouse] = [knownOf('factory', places), knownOf('warehouse', places)]
  if (factory.code && warehouse.code)
    return {
      factoryCode: factory.code,
      factoryName: factory.name,
      warehouseCode: warehouse.code,
      warehouseName: warehouse.name,
    }
  const fits = ({ code, name }: typeof factory, hereCode: string, hereName: string) =>
    code ? code === hereCode : !name || name === hereName
  const isHere = fits(factory, here.factoryCode, here.factoryName) && fits(warehouse, here.warehouseCode, here.warehouseName)
  return here.warehouseCode && isHere ? here : undefined
}
