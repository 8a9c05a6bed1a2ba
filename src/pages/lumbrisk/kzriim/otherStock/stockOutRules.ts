import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { OtherStockLine } from './document'
import { fromAuxiliary, inUnits, isRelated, type Quantity } from './quantities'

export interface OtherStockOutLine extends OtherStockLine {
  stockOutQuantity?: Quantity
  auxiliaryStockOutQuantity?: Quantity
}

/** The quantity in the main unit was typed. */
export function changeQuantity(line: OtherStockOutLine) {
  if (validatenull(line.auxiliaryUnitMeasure) || !isRelated(line)) return
  const typed = decimal(line.stockOutQuantity)
  ;[line.stockOutQuantity, line.auxiliaryStockOutQuantity] = inUnits(line, typed, typed.times(decimal(line.coefficient)))
}

/** The quantity in the auxiliary unit was typed. */
export function changeSubQuantity(line: OtherStockOutLine) {
  const { stockOutQuantity, auxiliaryStockOutQuantity: typed } = line
  ;[line.stockOutQuantity, line.auxiliaryStockOutQuantity] = fromAuxiliary(line, stockOutQuantity, typed)
}

const lineRules: Rule<OtherStockOutLine>[] = [
  [line => !decimal(line.stockOutQuantity).gt(0), '出库数量不可小于0'],
  [line => !line.factoryCode, '工厂不可为空'],
  [line => !line.warehouseCode, '仓库不可为空'],
]

/** What is wrong with a line: the stock is only asked for once all else is right. */
export async function lineFault(line: OtherStockOutLine, querydate: (line: OtherStockOutLine) => Promise<number>) {
  const fault = firstFailure(lineRules, line)
  if (fault) return fault
  const available = await querydate(line)
  return firstFailure<OtherStockOutLine>(
    [
      [() => available <= 0, `可用库存数量为${available}`],
      [() => decimal(line.stockOutQuantity).gt(decimal(available)), `出库数量不可超过可用库存数量${available}`],
    ],
    line,
  )
}
