import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { OtherStockLine } from './document'
import { fromAuxiliary, roundBoth, hasCoefficient, type Quantity } from './quantities'

export interface OtherStockOutLine extends OtherStockLine {
  stockOutQuantity?: Quantity
  auxiliaryStockOutQuantity?: Quantity
}

/** Updates a line after its quantity in the main unit was typed. */
export function changeQuantity(line: OtherStockOutLine) {
  if (validatenull(line.auxiliaryUnitMeasure) || !hasCoefficient(line)) return
  const typedQuantity = decimal(line.stockOutQuantity)
  ;[line.stockOutQuantity, line.auxiliaryStockOutQuantity] = roundBoth(
    line,
    typedQuantity,
    typedQuantity.times(decimal(line.coefficient)),
  )
}

/** Updates a line after its quantity in the auxiliary unit was typed. */
export function changeSubQuantity(line: OtherStockOutLine) {
  const { stockOutQuantity, auxiliaryStockOutQuantity: typedQuantity } = line
  ;[line.stockOutQuantity, line.auxiliaryStockOutQuantity] = fromAuxiliary(line, stockOutQuantity, typedQuantity)
}

const lineRules: Rule<OtherStockOutLine>[] = [
  [line => !decimal(line.stockOutQuantity).gt(0), '出库数量不可小于0'],
  [line => !line.factoryCode, '工厂不可为空'],
  [line => !line.warehouseCode, '仓库不可为空'],
]

/** Returns the first fault of a line. The stock is only requested if everything else is valid. */
export async function lineFault(line: OtherStockOutLine, loadAvailable: (line: OtherStockOutLine) => Promise<number>) {
  const fault = firstFailure(lineRules, line)
  if (fault) return fault
  const available = await loadAvailable(line)
  return firstFailure<OtherStockOutLine>(
    [
      [() => available <= 0, `可用库存数量为${available}`],
      [() => decimal(line.stockOutQuantity).gt(decimal(available)), `出库数量不可超过可用库存数量${available}`],
    ],
    line,
  )
}
