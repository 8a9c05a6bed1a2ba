import { lineOf } from '@/business/purchasing/materials/lines'
import type { Material } from '@/business/purchasing/records'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { setAuxiliaryUnit } from './lineFigures'
import type { PricedLine, StandardArrival } from './records'

/** Creates an arrival line for a material. */
export function pricedLine(material: Material): PricedLine {
  const line: PricedLine = lineOf(material)
  const [unit] = line.auxiliaryInfo ?? []
  // A material may list its auxiliary units without the coefficient of the current one.
  if (unit && !line.coefficient) setAuxiliaryUnit(line, line.auxiliaryUnitCode || unit.unitCode)
  return line
}

export const handRules: Rule<StandardArrival & { cgTypeName?: string }>[] = [
  [({ cgTypeName }) => isNull(cgTypeName), '请选择采购类型'],
  [({ shipDate }) => isNull(shipDate), '请选择送货日期'],
  [({ vendorCode }) => isNull(vendorCode), '请选择供应商'],
]
