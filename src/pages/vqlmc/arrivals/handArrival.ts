import { lineOf } from '@/business/purchasing/materials/lines'
import type { Material } from '@/business/purchasing/records'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { takeUnit } from './lineFigures'
import type { PricedLine, StandardArrival } from './records'

/** A material as a line. */
export function pricedLine(material: Material): PricedLine {
  const line: PricedLine = lineOf(material)
  const [unit] = line.auxiliaryInfo ?? []
  // A material may only say which units it can be counted in.
  if (unit && !line.coefficient) takeUnit(line, line.auxiliaryUnitCode || unit.unitCode)
  return line
}

export const handRules: Rule<StandardArrival & { cgTypeName?: string }>[] = [
  [({ cgTypeName }) => isNull(cgTypeName), '请选择采购类型'],
  [({ shipDate }) => isNull(shipDate), '请选择送货日期'],
  [({ vendorCode }) => isNull(vendorCode), '请选择供应商'],
]
