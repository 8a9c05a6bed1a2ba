/*
 * Holds the lines of the scan-in page as plain data, with the functions that create, count, check
 * and send them. A found material becomes a line through `lineFrom`, `countPacks` then updates it
 * in place after input, and `scanInRules` must pass before `scanInBody` builds the request.
 * Quantities stay text as typed and are calculated as decimals.
 */
import { appliedQuantityFormat } from '@/business/warehouse/documents/appliedQuantity'
import { placeCodes } from '@/business/warehouse/places'
import type { ManualStockIn } from '@/business/warehouse/service'
import type { ValidItem } from '@/business/warehouse/validItems'
import type { FormColumn } from '@/components/form/formColumn'
import type { Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { deWeight, randomLenNum } from '@/utils/tool'
import { packColumns, type PackedRow } from '../otherStock/stockInColumns'
import { packCount } from '../packCount'

/** Line of the form: a material to put into stock. */
export interface ScannedLine extends PackedRow {
  /**
   * Identifies the line on the page only; `scanInBody` blanks it.
   */
  row_id: string
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  /** Quantity that does not fill a box. */
  remainder?: string
}

const codeOf = ({ itemCode, materialNo }: ValidItem) => itemCode || materialNo || ''

export const lineFrom = (item: ValidItem): ScannedLine => ({
  row_id: randomLenNum(5, true),
  materialNo: codeOf(item),
  modelName: item.modelName || item.itemName,
  modelSpec: item.modelSpec || item.itemSpec,
  unitName: item.unitName,
  applyQuantity: '',
  batchNo: '',
  grammage: '',
})

/** The listed materials, followed by the chosen ones that are not listed yet. */
export const withMaterials = (lines: ScannedLine[], items: ValidItem[]) => [
  ...lines,
  ...deWeight(lines, items.map(lineFrom), 'materialNo'),
]

/**
 * Shared by the field on the page and by the check before saving, so both report the same text.
 */
const quantityRules: Rule<ScannedLine>[] = [
  appliedQuantityFormat(({ applyQuantity }) => applyQuantity),
  [({ applyQuantity }) => applyQuantity === '', '请输入申请数量'],
]
export const quantityFault = (line: ScannedLine) => firstFailure(quantityRules, line)

/** Updates the number of packs of a line. It is 0 for an invalid quantity, and stays undefined until a pack size is typed. */
export function countPacks(line: ScannedLine, isWeighed: boolean) {
  // A line that was never packed stays without a count. Once there is a count, clearing the pack
  // size must go on and reset it to 0.
  if (line.unitNum === undefined && decimal(line.grammage).eq(0)) return
  const quantity = quantityFault(line) ? 0 : line.applyQuantity
  const { packs, remainder } = packCount(quantity, line.grammage, isWeighed)
  // Weighed goods keep six decimals, such as '20.000000', while boxes are whole numbers, such as
  // '3'.
  line.unitNum = isWeighed ? packs.toFixed(6) : packs.toFixed()
  if (!isWeighed) line.remainder = remainder.toFixed()
}

export const facts: FormColumn<ScannedLine>[] = [
  { label: '物料名称', prop: 'modelName' },
  { label: '规格型号', prop: 'modelSpec' },
  { label: '单位', prop: 'unitName' },
]

/**
 * The number of packs is calculated, so it is read-only here, and '20.000000' is displayed as 20.
 */
export const entries = (isWeighed: boolean): FormColumn<ScannedLine>[] => [
  { label: '申请数量', prop: 'applyQuantity', type: 'number', required: true, rules: quantityRules },
  ...packColumns(isWeighed).map(column =>
    column.prop === 'unitNum'
      ? { ...column, readonly: true, formatter: ({ unitNum }: ScannedLine) => unitNum && decimal(unitNum).toFixed() }
      : column,
  ),
  { label: '尾数', prop: 'remainder', readonly: true, hide: isWeighed },
]

export interface ScanIn {
  place: Place
  lines: ScannedLine[]
}

/**
 * An empty quantity counts as 0, and a negative one is caught too.
 */
const hasNoQuantity = ({ applyQuantity }: ScannedLine) => !decimal(applyQuantity).gt(0)
/**
 * Looks for lines without a quantity first, in the order of `scanInRules`, so that the line shown
 * is the one the message is about.
 */
export const faultyLine = ({ lines }: ScanIn) => lines.find(line => hasNoQuantity(line)) ?? lines.find(quantityFault)

/**
 * The order matters: the last rule is reached only when no line lacks a quantity, so `faultyLine`
 * then returns a line for which `quantityFault` has a text.
 */
export const scanInRules: Rule<ScanIn>[] = [
  [({ place }) => !place.warehouseCode, '请选择仓库、库区、库位'],
  [({ lines }) => !lines.length, '请添加物料'],
  [({ lines }) => lines.some(hasNoQuantity), '存在申请数量为0的物料，请修改！'],
  [faultyLine, form => quantityFault(faultyLine(form)!)!],
]

/** Request body of an "other" stock-in that the service books as soon as it is saved. */
export function scanInBody({ place, lines }: ScanIn): ManualStockIn {
  // Spread after the line's own fields, so that the common place wins.
  const codes = placeCodes(place)
  return {
    ...codes,
    type: 'OTHER_IN',
    status: 'todo',
    requestAutoIn: 'Y',
    stockInDetailCommandList: lines.map(line => ({
      ...line,
      ...codes,
      deleted: false,
      row_id: undefined,
      unitName: undefined,
    })),
  }
}
