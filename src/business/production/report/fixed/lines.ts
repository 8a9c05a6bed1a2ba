import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { Device, ReportedLine, TaskProduct } from '../../records'
import { isInspected, rejectStorage, type ReportBasis } from '../reportBasis'
import { warehouseFieldsOf, newLine } from '../lines'
import { followMain } from './lineHandlers'

export type FixedClass = '良品' | '降级' | '不良'
export type FixedLine = ReportedLine & { row_id: string }

/** Line without a quality class, for products that are not inspected yet. */
export const unclassifiedLine = (material: TaskProduct, basis: ReportBasis): FixedLine => ({
  ...newLine(material, basis.unitsOf(material.matCode)),
  row_id: randomLenNum(5, true),
})

export const rejectLine = (material: TaskProduct, basis: ReportBasis): FixedLine => ({
  ...unclassifiedLine(material, basis),
  itemType: '不良',
  ...warehouseFieldsOf(rejectStorage(basis)),
})

interface LineDefaults {
  classes: FixedClass[]
  /** Proposed quantity of good products. */
  initialGoodQuantity?: (open: number) => number
  /** Default device. */
  device?: Device
}

/** Lines of a product: one for each quality class, or a single one before an inspection. */
export function linesOf(
  material: TaskProduct,
  basis: ReportBasis,
  { classes, initialGoodQuantity, device }: LineDefaults,
): FixedLine[] {
  if (isInspected(basis)) return [unclassifiedLine(material, basis)]
  return classes.map(itemType => {
    const line = itemType === '不良' ? rejectLine(material, basis) : { ...unclassifiedLine(material, basis), itemType }
    if (device) Object.assign(line, { deviceCode: device.itemCode, deviceName: device.itemName ?? '' })
    if (itemType === '良品' && initialGoodQuantity) {
      line.mainQuantity = initialGoodQuantity(storedNumber(material.totalNum) ?? 0)
      followMain(line, basis)
    }
    return line
  })
}
