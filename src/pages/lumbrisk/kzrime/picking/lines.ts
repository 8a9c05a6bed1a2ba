import { placeOf, placeOfStock } from '@/business/warehouse/places'
import type { StorageLocation } from '@/business/warehouse/service'
import { decimal, storedNumber, sumOf } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { Label } from './links'
import { followingFrom, neededFor } from './quantities'
import type { RequestHead, RequestLine, StockedItem, TaskItem } from './records'

/** What a line has of its material and of the whole request. It keeps its place only where that belongs to the same factory. */
function lineOf(item: (StockedItem | TaskItem) & { unit?: string }, head: RequestHead, facCode: string | undefined) {
  const { factoryCode, factoryName, alWarehouseCode, alWarehouseName } = head
  return {
    ...item,
    ...placeOfStock(facCode === factoryCode ? placeOf(item as StorageLocation) : {}),
    factoryCode,
    factoryName,
    ...(head.pickType === 'lineEdgePick' && { alWarehouseCode, alWarehouseName }),
    row_id: randomLenNum(5, true),
    // Only a stored line has an id: that of a stock record must not pass for one.
    id: undefined,
    // A label may name its unit otherwise.
    unit: item.unitCode || item.unit,
    unitName: item.unitName || item.unit,
    availableQty: item.availableStockQty,
    realtimeQty: item.realtimeStockQty,
    auxiliaryUnit: item.auxiliaryCode,
    auxiliaryUnitName: item.auxiliaryName,
  }
}

/** A material that was chosen as it is, or by its labels, which say how much. */
export const lineOfMaterial = (item: StockedItem & Partial<RequestLine>, head: RequestHead): RequestLine => ({
  ...lineOf(item, head, item.facCode),
  baseUsage: 1,
  pickNumber: '',
  applyPickQty: item.applyPickQty ?? '',
})

/** A material that a task needs, with the quantity that is proposed for it. */
export function lineOfTask(item: TaskItem, head: RequestHead): RequestLine {
  const line = { ...lineOf(item, head, item.factoryCode), baseUsage: storedNumber(item.unitUsage) ?? 0 }
  const quantity = neededFor(line, item.pickNum, item.applyPickQty, head.pickType === 'billPick')
  return { ...line, applyPickQty: quantity > 0 ? quantity : '', ...followingFrom(line, quantity) }
}

export interface LabelledMaterial extends Label {
  /** Of all its packages. */
  labels: string[]
}

/** The packages put together by material, in the order in which these were scanned. */
export function materialsOf(packages: readonly Label[]): LabelledMaterial[] {
  const codes = [...new Set(packages.map(({ itemCode }) => itemCode))]
  return codes.map(code => {
    const same = packages.filter(({ itemCode }) => itemCode === code)
    return { ...same[0], labels: same.map(label => label.code), labelQuantity: sumOf(same, ({ labelQuantity }) => labelQuantity) }
  })
}

/** More packages of a material that is listed already. */
export function addPackages(line: RequestLine, { labels, labelQuantity }: LabelledMaterial) {
  line.applyPickQty = decimal(line.applyPickQty).plus(decimal(labelQuantity)).toNumber()
  line.labels = [...(line.labels ?? []), ...labels]
}
