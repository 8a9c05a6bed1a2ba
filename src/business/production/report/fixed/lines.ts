import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import type { Device, ReportedLine, TaskProduct } from '../../records'
import { isInspected, rejectStorage, type ReportBasis } from '../reportBasis'
import { inStorage, newLine } from '../lines'
import { followMain } from './following'

export type FixedClass = '良品' | '降级' | '不良'
export type FixedLine = ReportedLine & { row_id: string }

/** Without a class, since nobody has judged it yet. */
export const unjudgedLine = (material: TaskProduct, basis: ReportBasis): FixedLine => ({
  ...newLine(material, basis.unitsOf(material.matCode)),
  row_id: randomLenNum(5, true),
})

export const rejectLine = (material: TaskProduct, basis: ReportBasis): FixedLine => ({
  ...unjudgedLine(material, basis),
  itemType: '不良',
  ...inStorage(rejectStorage(basis)),
})

interface Proposed {
  classes: FixedClass[]
  /** How many of a product are taken for good until somebody says otherwise. */
  goodAtFirst?: (open: number) => number
  /** On which it was made. */
  device?: Device
}

/** What can be entered of a product: how many there are of each class, or of all before they are inspected. */
export function linesOf(material: TaskProduct, basis: ReportBasis, { classes, goodAtFirst, device }: Proposed): FixedLine[] {
  if (isInspected(basis)) return [unjudgedLine(material, basis)]
  return classes.map(itemType => {
    const line = itemType === '不良' ? rejectLine(material, basis) : { ...unjudgedLine(material, basis), itemType }
    if (device) Object.assign(line, { deviceCode: device.itemCode, deviceName: device.itemName ?? '' })
    if (itemType === '良品' && goodAtFirst) {
      line.mainQuantity = goodAtFirst(storedNumber(material.totalNum) ?? 0)
      followMain(line, basis)
    }
    return line
  })
}
