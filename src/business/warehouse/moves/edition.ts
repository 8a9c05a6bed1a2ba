import type { Fields } from '@/components/cards/fields'
import { emptyPlace, placeText, type PlaceLookups } from '@/components/places'
import type { LinkFields } from '@/kit/pages/link'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import type { stockToMove } from '../links'
import { firstFactory, placeOfSide, placeOfStock, sideCodes } from '../places'
import type { InventoryService, StockMoveDetail, StockMoveMaterial } from '../service'
import { applyAuxiliaryQuantity, applyMainQuantity, wholeStockWarning } from './batchQuantities'
import { emptyMove, lineOf, materialDetail, type StockMove, type MoveLine, type MoveQuantity } from './move'
import * as rules from './rules'
import type { PlaceNames } from './useScanKey'

/** Settings for filling and saving the form of a stock move. */
export interface MoveFormEdition<Line extends MoveLine = MoveLine> {
  service: InventoryService
  places: PlaceLookups
  /** Names of the two places. Default: "移出" and "移入". */
  placeNames?: PlaceNames
  /** Service function that creates a document. */
  create: 'cerateStockMoveInfo' | 'cerateAppStockMoveInfo'
  /** Returns the initial form of a new document. */
  start(): StockMove<Line> | Promise<StockMove<Line>>
  rules: Rule<StockMove>[]
  /** Rules for a document that has already been submitted. */
  submittedRules: Rule<StockMove>[]
  /** Rules for each line, checked after those of the document. */
  lineRules: Rule<Line>[]
  /** Warning about a quantity that the user may have overlooked. It has to be confirmed before submitting. */
  quantityWarning?(line: Line): string | undefined
  /** Changes of the source place that remove all lines: selecting another one, or scanning its label. */
  clearingChanges: ('chosen' | 'scanned')[]

  /** Key of a line. Stock with the same key belongs to the same line. */
  stockKey(stock: StockMoveMaterial): string
  /** Creates the line for selected or scanned stock. */
  lineFrom(stock: StockMoveMaterial, form: StockMove): Omit<Line, 'row_id'>
  toLine(detail: StockMoveDetail): Line
  toDetail(line: Line): StockMoveDetail
  /** Additional fields of the request body. */
  moreFields?(form: StockMove<Line>): object
  /** Deletes a stored line immediately. If missing, it is deleted when the document is saved. */
  deleteLine?(line: { detailIds: string[] }): Promise<{ msg: string }>

  /** Rules that must be met before stock is selected from the list. */
  choiceRules: Rule<StockMove>[]
  /** Parameters of the page that selects stock. */
  choiceQuery(form: StockMove, barcode?: string): LinkFields<typeof stockToMove>
  successText(status: string): string
}

/** Settings for the fields and quantities on the card of a line. */
export interface MoveCardEdition<Line extends MoveLine = MoveLine> {
  fields: Fields<Line>
  /** `isCounted`: whether a line has this quantity. Default: all lines. */
  quantities: [label: string, field: MoveQuantity, isCounted?: (line: Line) => unknown][]
  /** Handles an entered quantity: returns an error message, or updates the fields that depend on it. */
  applyQuantity(line: Line, field: MoveQuantity): string | undefined
}

/** Settings of an edition for stock moves. */
export interface StockMoveEdition extends MoveFormEdition, MoveCardEdition {
  /** Places for the filters of the list, if they differ from those between which the user may move stock. */
  listPlaces?: PlaceLookups
  /** Key of scanned stock, which may contain fewer fields than stock from the list. */
  scannedKey(stock: StockMoveMaterial): string
  /** Field that a scanned code contains, and error message if it is already in the form (`repeatedText`). */
  scannedField: 'itemCode' | 'batchNo'
  repeatedText?: string
  /** Fields of the stock in the list for selection. */
  stockFields: Fields<StockMoveMaterial>
  /** Confirmation question before a document is deleted from the list. */
  deleteQuestion?: string
}

type Common = Omit<StockMoveEdition, 'service' | 'places' | 'listPlaces'>

const materialFields: Fields<StockMoveMaterial> = [
  ['物料名称：', 'modelName'],
  ['规格型号：', 'modelSpec'],
]

/** Most editions: each line is a material. The whole document has one source and one destination. */
export const movesByMaterial: Common = {
  create: 'cerateAppStockMoveInfo',
  start: emptyMove,
  rules: [...rules.places, rules.distinct, rules.dated, rules.withLines],
  submittedRules: [...rules.places, rules.dated, rules.withLines],
  lineRules: rules.withQuantity,
  clearingChanges: ['chosen', 'scanned'],
  stockKey: ({ materialNo }) => materialNo,
  scannedKey: ({ materialNo }) => materialNo,
  lineFrom: stock => ({ ...stock, moveQuantity: '' }),
  toLine: lineOf,
  toDetail: materialDetail,
  fields: [...materialFields, ['可用库存数量：', 'availableQuantity']],
  quantities: [['移动数量：', 'moveQuantity']],
  applyQuantity: line => firstFailure(rules.enteredQuantityRules, line),
  scannedField: 'itemCode',
  choiceRules: [[form => !form.out.warehouseCode, '请先选择移出仓库/库区/库位！']],
  choiceQuery: ({ out }) => ({ outFactoryCode: out.factoryCode, outWarehouseCode: out.warehouseCode }),
  stockFields: materialFields,
  successText: () => '保存成功！',
}

const batchKey = ({ materialNo, batchNo }: StockMoveMaterial) => JSON.stringify([materialNo, batchNo || ''])

export const startToday = () => ({ ...emptyMove(), moveDate: formatDate() })

/** bremoth and quondel: each line is a batch with two units. A new line moves the whole stock. */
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
    ...materialFields,
    ['批次号：', 'batchNo'],
    ['可用库存数量：', 'availableQuantity'],
    ['可用库存数量（辅）：', 'auxiliaryStockQuantity'],
  ],
  quantities: [
    ['移动数量：', 'moveQuantity'],
    ['移动数量（辅）：', 'auxiliaryMoveQuantity'],
  ],
  applyQuantity: (line, field) => (field === 'moveQuantity' ? applyMainQuantity(line) : applyAuxiliaryQuantity(line)),
  quantityWarning: line => wholeStockWarning(line, '移动数量'),
  scannedField: 'batchNo',
  repeatedText: '批次号重复',
  stockFields: [...materialFields, ['批次号：', 'batchNo']],
}

/**
 * kelvarn, lumbrisk and vantrel: each line is the stock at one place and has its own destination. The places of the document are
 * only default values.
 */
export const movesByPlace: Common = {
  ...movesByMaterial,
  create: 'cerateStockMoveInfo',
  start: startToday,
  rules: [rules.dated, rules.withLines],
  lineRules: rules.withOwnPlace,
  clearingChanges: ['scanned'],
  // Stored lines lack the key that the service assigns to stock.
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
  stockFields: [...materialFields, ['工厂：', 'factoryName'], ['仓库/库区/库位：', stock => placeText(stock, ' / ')]],
  successText: status => (status === 'confirmed' ? '提交成功！' : '保存成功！'),
}

/** lumbrisk and vantrel: the first factory is the default for source and destination. */
export const startAtFirstFactory = (places: PlaceLookups, start: () => StockMove) => async (): Promise<StockMove> => {
  const factory = await firstFactory(places)
  return { ...start(), out: { ...factory }, in: { ...factory } }
}
