import type { Fields } from '@/components/cards/fields'
import { emptyPlace, placeText, type PlaceLookups } from '@/components/places'
import type { GivenTo } from '@/kit/pages/link'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import type { stockToMove } from '../links'
import { firstFactory, placeOfSide, placeOfStock, sideCodes } from '../places'
import type { InventoryService, StockMoveDetail, StockMoveMaterial } from '../service'
import { auxiliaryTyped, mainTyped, overlookedQuantity } from './batchQuantities'
import { emptyMove, lineOf, materialDetail, type StockMove, type MoveLine, type MoveQuantity } from './move'
import * as rules from './rules'
import type { MoveWords } from './useScanKey'

/** How the form of a move is filled and saved. */
export interface MoveFormEdition<Line extends MoveLine = MoveLine> {
  service: InventoryService
  places: PlaceLookups
  /** What the two places are called, where that is not "移出" and "移入". */
  words?: MoveWords
  /** The function that takes a new document. */
  create: 'cerateStockMoveInfo' | 'cerateAppStockMoveInfo'
  /** A new document. */
  start(): StockMove<Line> | Promise<StockMove<Line>>
  rules: Rule<StockMove>[]
  /** The rules of a document that was submitted before. */
  laterRules: Rule<StockMove>[]
  /** Then what each line needs. */
  lineRules: Rule<Line>[]
  /** What somebody may have overlooked in a line: he is asked about it before the document is submitted. */
  overlooked?(line: Line): string | undefined
  /** What makes the lines stale: another place was chosen for what leaves, or its label scanned. */
  emptiedBy: ('chosen' | 'scanned')[]

  /** What stands in a line of its own: stock with the same key is the same. */
  stockKey(stock: StockMoveMaterial): string
  /** The line for some stock that was chosen or scanned. */
  lineFrom(stock: StockMoveMaterial, form: StockMove): Omit<Line, 'row_id'>
  toLine(detail: StockMoveDetail): Line
  toDetail(line: Line): StockMoveDetail
  /** What is sent beside what all send. */
  more?(form: StockMove<Line>): object
  /** Where a stored line is deleted at once, not with the next save. */
  deleteLine?(line: { detailIds: string[] }): Promise<{ msg: string }>

  /** What must be known before stock is chosen from a list. */
  choiceRules: Rule<StockMove>[]
  /** The address fields of that list. */
  choiceQuery(form: StockMove, barcode?: string): GivenTo<typeof stockToMove>
  savedText(status: string): string
}

/** What the card of a line shows, and what is typed there. */
export interface MoveCardEdition<Line extends MoveLine = MoveLine> {
  fields: Fields<Line>
  /** `isCounted`: where some lines go without it. */
  quantities: [label: string, field: MoveQuantity, isCounted?: (line: Line) => unknown][]
  /** A quantity was typed: gives what is wrong with it, or fills in what follows from it. */
  typed(line: Line, field: MoveQuantity): string | undefined
}

/** How an edition moves stock. */
export interface StockMoveEdition extends MoveFormEdition, MoveCardEdition {
  /** What the list is filtered by, where that is more than the user may move to and from. */
  listPlaces?: PlaceLookups
  /** The key of scanned stock, where a code tells less than the list. */
  scannedKey(stock: StockMoveMaterial): string
  /** What a scanned code names, and what is said of one that is listed already. */
  scanned: 'itemCode' | 'batchNo'
  repeated?: string
  /** The rows of the list from which stock is chosen. */
  stockFields: Fields<StockMoveMaterial>
  /** Asked before a document is deleted from the list. */
  deleteQuestion?: string
}

type Common = Omit<StockMoveEdition, 'service' | 'places' | 'listPlaces'>

const material: Fields<StockMoveMaterial> = [
  ['物料名称：', 'modelName'],
  ['规格型号：', 'modelSpec'],
]

/** Most editions: one place for all that leaves and one for all that enters; a line is a material. */
export const movesByMaterial: Common = {
  create: 'cerateAppStockMoveInfo',
  start: emptyMove,
  rules: [...rules.places, rules.distinct, rules.dated, rules.withLines],
  laterRules: [...rules.places, rules.dated, rules.withLines],
  lineRules: rules.withQuantity,
  emptiedBy: ['chosen', 'scanned'],
  stockKey: ({ materialNo }) => materialNo,
  scannedKey: ({ materialNo }) => materialNo,
  lineFrom: stock => ({ ...stock, moveQuantity: '' }),
  toLine: lineOf,
  toDetail: materialDetail,
  fields: [...material, ['可用库存数量：', 'availableQuantity']],
  quantities: [['移动数量：', 'moveQuantity']],
  typed: line => firstFailure(rules.typedQuantity, line),
  scanned: 'itemCode',
  choiceRules: [[form => !form.out.warehouseCode, '请先选择移出仓库/库区/库位！']],
  choiceQuery: ({ out }) => ({ outFactoryCode: out.factoryCode, outWarehouseCode: out.warehouseCode }),
  stockFields: material,
  savedText: () => '保存成功！',
}

const batchKey = ({ materialNo, batchNo }: StockMoveMaterial) => JSON.stringify([materialNo, batchNo || ''])

export const startToday = () => ({ ...emptyMove(), moveDate: formatDate() })

/** bremoth and quondel: the same, but a line is a batch with a second unit. A new one moves all there is. */
export const movesByBatch: Common = {
  ...movesByMaterial,
  start: startToday,
  lineRules: [...rules.withQuantity, rules.inBothUnits('移动数量')],
  stockKey: batchKey,
  scannedKey: batchKey,
  lineFrom: stock => ({
    ...stock,
    moveQuantity: stock.availableQuantity ?? '',
    auxiliaryMoveQuantity: stock.auxiliaryStockQuantity ?? '',
  }),
  toDetail: line => ({
    ...materialDetail(line),
    batchNo: line.batchNo,
    auxiliaryStockQuantity: line.auxiliaryStockQuantity,
    auxiliaryMoveQuantity: line.auxiliaryMoveQuantity,
    inventoryTypeCode: line.inventoryTypeCode,
  }),
  fields: [
    ...material,
    ['批次号：', 'batchNo'],
    ['可用库存数量：', 'availableQuantity'],
    ['可用库存数量（辅）：', 'auxiliaryStockQuantity'],
  ],
  quantities: [
    ['移动数量：', 'moveQuantity'],
    ['移动数量（辅）：', 'auxiliaryMoveQuantity'],
  ],
  typed: (line, field) => (field === 'moveQuantity' ? mainTyped(line) : auxiliaryTyped(line)),
  overlooked: line => overlookedQuantity(line, '移动数量'),
  scanned: 'batchNo',
  repeated: '批次号重复',
  stockFields: [...material, ['批次号：', 'batchNo']],
}

/**
 * kelvarn, lumbrisk and vantrel: each line is the stock at one place and goes to a place of its own; those of the document are
 * only proposed.
 */
export const movesByPlace: Common = {
  ...movesByMaterial,
  create: 'cerateStockMoveInfo',
  start: startToday,
  rules: [rules.dated, rules.withLines],
  lineRules: rules.withOwnPlace,
  emptiedBy: ['scanned'],
  // The key that the service gives to stock is missing in stored lines.
  stockKey: ({ materialNo, warehouseCode, shelfAreaCode, shelfCode }) =>
    [materialNo, warehouseCode, shelfAreaCode, shelfCode].map(code => code || '-').join('-'),
  lineFrom: (stock, form) => ({
    ...stock,
    availableQuantity: stock.stockAvailableQuantity ?? stock.availableQuantity,
    out: stock.warehouseCode ? placeOfStock(stock) : { ...form.out },
    in: { ...form.in },
    moveQuantity: '',
  }),
  toLine: detail => ({
    ...lineOf(detail),
    out: placeOfSide(detail, 'out'),
    in: placeOfSide(detail, 'in'),
  }),
  toDetail: line => ({
    ...materialDetail(line),
    ...sideCodes(line.out ?? emptyPlace(), 'out'),
    ...sideCodes(line.in ?? emptyPlace(), 'in'),
  }),
  choiceRules: [],
  choiceQuery: ({ out, lines }, barcode) => ({
    item: { ...sideCodes(out, 'out'), barcode },
    selected: lines.map(({ materialNo, out: place }) => ({ materialNo, ...place })),
  }),
  stockFields: [...material, ['工厂：', 'factoryName'], ['仓库/库区/库位：', stock => placeText(stock, ' / ')]],
  savedText: status => (status === 'confirmed' ? '提交成功！' : '保存成功！'),
}

/** lumbrisk and vantrel: the first factory is proposed for what leaves and for what enters. */
export const startAtFirstFactory = (places: PlaceLookups, start: () => StockMove) => async (): Promise<StockMove> => {
  const factory = await firstFactory(places)
  return { ...start(), out: { ...factory }, in: { ...factory } }
}
