import { emptyPlace, type Place } from '@/components/places'
import { randomLenNum } from '@/utils/tool'
import { placeOfSide, sideCodes } from '../places'
import type { StockMoveCreate, StockMoveDetail, StockMoveMaterial, StockMoveRecord } from '../service'

/** Line of the form: a material, a batch or the stock at one place, with the quantity to move. */
export interface MoveLine extends StockMoveMaterial {
  row_id: string
  /** Only set for a stored line. */
  id?: string
  moveQuantity?: number | string
  auxiliaryMoveQuantity?: number | string
  /** Former stock, in documents that also correct the stock. */
  outMoveQuantity?: number | string
  outAuxiliaryMoveQuantity?: number | string
  /** Source and destination, in editions where each line has its own. */
  out?: Place
  in?: Place
}

export const moveQuantities = ['moveQuantity', 'auxiliaryMoveQuantity', 'outMoveQuantity', 'outAuxiliaryMoveQuantity'] as const
export type MoveQuantity = (typeof moveQuantities)[number]

export type NewLine = Omit<MoveLine, 'row_id'>

export interface StockMove<Line extends MoveLine = MoveLine> {
  id?: string
  moveNo?: string
  status: string
  out: Place
  in: Place
  moveDate: string
  remark: string
  consigneeId?: string
  lines: Line[]
}

export const emptyMove = (): StockMove => ({
  status: 'newing',
  out: emptyPlace(),
  in: emptyPlace(),
  moveDate: '',
  remark: '',
  lines: [],
})

/** Converts a stored line to a line of the form, without its own places. */
export function lineOf({ itemCode, itemName, itemSpec, ...detail }: StockMoveDetail): MoveLine {
  const { id, unitMeasure, availableQuantity, stockAvailableQuantity, moveQuantity, auxiliaryMoveQuantity } = detail
  const { batchNo, inventoryTypeCode, auxiliaryStockQuantity, auxiliaryUnitMeasure, coefficient, fixedUnit } = detail
  return {
    row_id: randomLenNum(5, true),
    id,
    materialNo: itemCode,
    modelName: itemName,
    modelSpec: itemSpec,
    unitMeasure,
    availableQuantity: stockAvailableQuantity ?? availableQuantity,
    moveQuantity,
    batchNo,
    inventoryTypeCode,
    auxiliaryStockQuantity,
    auxiliaryMoveQuantity,
    auxiliaryUnitMeasure,
    coefficient,
    fixedUnit,
  }
}

export const formOf = <Line extends MoveLine>(
  document: StockMoveRecord,
  toLine: (detail: StockMoveDetail) => Line,
): StockMove<Line> => ({
  id: document.id,
  moveNo: document.moveNo,
  status: document.status,
  out: placeOfSide(document, 'out'),
  in: placeOfSide(document, 'in'),
  moveDate: document.moveDate ?? '',
  remark: document.remark ?? '',
  consigneeId: document.consigneeId,
  lines: (document.moveDetailList ?? []).map(toLine),
})

/** Request fields of a line that all editions send. */
export const materialDetail = (line: MoveLine): StockMoveDetail => ({
  itemCode: line.materialNo,
  itemName: line.modelName,
  itemSpec: line.modelSpec,
  unitMeasure: line.unitMeasure,
  availableQuantity: line.availableQuantity,
  moveQuantity: line.moveQuantity,
})

export const moveBody = <Line extends MoveLine>(
  form: StockMove<Line>,
  status: string,
  toDetail: (line: Line) => StockMoveDetail,
): StockMoveCreate => ({
  moveNo: form.moveNo,
  ...sideCodes(form.out, 'out'),
  ...sideCodes(form.in, 'in'),
  moveDetailList: form.lines.map(toDetail),
  moveDate: form.moveDate,
  remark: form.remark,
  status,
  consigneeId: form.consigneeId,
})
