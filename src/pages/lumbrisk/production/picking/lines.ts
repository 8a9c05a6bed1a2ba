import { placeOf, placeOfStock } from '@/business/warehouse/places'
import type { StorageLocation } from '@/business/warehouse/service'
import { decimal, storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { Label } from './links'
import { derivedQuantities, requiredQuantity } from './quantities'
import type { RequestHead, RequestLine, StockedItem, TaskItem } from './records'

/** Common fields of a new line. The storage place of the material is only kept if it belongs to the factory of the request. */
function lineOf(item: (StockedItem | TaskItem) & { unit?: string }, head: RequestHead, facCode: string | undefined) {
  const { factoryCode, factoryName, alWarehouseCode, alWarehouseName } = head
  return {
    ...item,
    ...placeOfStock(facCode === factoryCode ? placeOf(item as StorageLocation) : {}),
    factoryCode,
    factoryName,
    ...(head.pickType === 'lineEdgePick' && { alWarehouseCode, alWarehouseName }),
    row_id: randomLenNum(5, true),
    // Only stored lines have an id: that of a stock record must not be mistaken for one.
    id: undefined,
    // Labels have the unit in another field.
    unit: item.unitCode || item.unit,
    unitName: item.unitName || item.unit,
    availableQty: item.availableStockQty,
    realtimeQty: item.realtimeStockQty,
    auxiliaryUnit: item.auxiliaryCode,
    auxiliaryUnitName: item.auxiliaryName,
  }
}

/** Creates a line from a selected material, or from scanned labels, which also contain the quantity. */
export const lineOfMaterial = (item: StockedItem & Partial<RequestLine>, head: RequestHead): RequestLine => ({
  ...lineOf(item, head, item.facCode),
  baseUsage: 1,
  pickNumber: '',
  applyPickQty: item.applyPickQty ?? '',
})

/** Creates a line from a material that a task needs, with its proposed quantity. */
export function lineOfTask(item: TaskItem, head: RequestHead): RequestLine {
  const line = { ...lineOf(item, head, item.factoryCode), baseUsage: storedNumber(item.unitUsage) ?? 0 }
  const quantity = requiredQuantity(line, item.pickNum, item.applyPickQty, head.pickType === 'billPick')
  return { ...line, applyPickQty: quantity > 0 ? quantity : '', ...derivedQuantities(line, quantity) }
}

export interface LabelledMaterial extends Label {
  /** Label codes of all packages. */
  labels: string[]
}

/** Groups packages by material, in the order of the scans. */
export function materialsOf(packages: readonly Label[]): LabelledMaterial[] {
  const codes = [...new Set(packages.map(({ itemCode }) => itemCode))]
  return codes.map(code => {
    const samePackages = packages.filter(({ itemCode }) => itemCode === code)
    return {
      ...samePackages[0],
      labels: samePackages.map(label => label.code),
      labelQuantity: sumOf(samePackages, ({ labelQuantity }) => labelQuantity),
    }
  })
}

/** Adds packages to the existing line of their material. */
export function addPackages(line: RequestLine, { labels, labelQuantity }: LabelledMaterial) {
  line.applyPickQty = decimal(line.applyPickQty).plus(decimal(labelQuantity)).toNumber()
  line.labels = [...(line.labels ?? []), ...labels]
}
