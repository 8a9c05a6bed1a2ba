import { appliedQuantityFormat } from '@/business/warehouse/documents/appliedQuantity'
import { placeOf, placeOfStock } from '@/business/warehouse/places'
import type { Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { firstFailure, firstFaultyByRule, type Rule } from '@/utils/rules'
import { randomLenNum } from '@/utils/tool'
import type { MaterialLine, SourceMaterial } from '../records'

/**
 * Place of a material, whichever names its fields have. A line keeps the fields of its scan, but once it has a chosen place, that
 * one is used, including its empty levels.
 */
function placeIn(material: SourceMaterial): Place {
  const place = placeOfStock(material as Partial<Place>)
  const scannedPlace = placeOf(material)
  const isChosen = !!(place.factoryCode || place.warehouseCode)
  for (const level of ['factory', 'warehouse', 'shelfArea', 'shelf'] as const) {
    const [code, name] = [`${level}Code`, `${level}Name`] as const
    if (!isChosen) place[code] ||= scannedPlace[code]
    if (place[code] && place[code] === (scannedPlace[code] || place[code])) place[name] ||= scannedPlace[name]
  }
  return place
}

/**
 * Form line for a stored line, or for a new material if `isNew` is set. A new line gets no id, since that of the material belongs
 * to a stock record.
 */
export function lineOf(material: SourceMaterial, isNew = false): MaterialLine {
  const { auxiliaryUnitCode, auxiliaryUnitList } = material
  const isListed = auxiliaryUnitList?.some(({ unitCode }) => unitCode === auxiliaryUnitCode)
  return {
    ...material,
    ...placeIn(material),
    row_id: randomLenNum(5, true),
    id: isNew ? undefined : material.id,
    materialNo: material.materialNo || material.itemCode || '',
    modelName: material.modelName || material.itemName,
    modelSpec: material.modelSpec || material.itemSpec,
    stockOutQuantity: material.stockOutQuantity ?? '',
    auxiliaryUnitCode: isListed ? auxiliaryUnitCode : (auxiliaryUnitList?.[0]?.unitCode ?? auxiliaryUnitCode),
  }
}

const levels = ['materialNo', 'factoryCode', 'warehouseCode', 'shelfAreaCode', 'shelfCode'] as const
/** Whether two lines take the same material from the same place. */
export const isSameStock = (one: MaterialLine, other: MaterialLine) =>
  levels.every(level => String(one[level]) === String(other[level]))

const quantityRules: Rule<MaterialLine>[] = [
  appliedQuantityFormat(({ stockOutQuantity }) => stockOutQuantity),
  [({ stockOutQuantity }) => !decimal(stockOutQuantity).gt(0), '请输入申请数量'],
]
export const quantityFault = (line: MaterialLine) => firstFailure(quantityRules, line)

const lineRules: Rule<MaterialLine>[] = [
  ...quantityRules,
  [({ factoryCode }) => !factoryCode, '请选择工厂'],
  [({ warehouseCode }) => !warehouseCode, '请选择仓库'],
]

/** The first validation error, with its line. */
export function firstFaultyLine(lines: MaterialLine[]) {
  const faulty = firstFaultyByRule(lineRules, lines)
  return faulty && { line: faulty.entry, fault: faulty.fault }
}
