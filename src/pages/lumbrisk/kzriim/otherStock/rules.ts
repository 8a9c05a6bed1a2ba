import { decimal, reserveDecimal, type Decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { validatenull } from '@/utils/tool'
import type { OtherStockOutLine } from './document'

/** Nothing is converted with a relation of 0, which stands for none. */
const isRelated = ({ coefficient }: OtherStockOutLine) => decimal(coefficient).gt(0)

/** Nothing leaves in one unit, so nothing does in the other. */
function fill(line: OtherStockOutLine, main: Decimal, auxiliary: Decimal) {
  const isSome = main.gt(0)
  line.stockOutQuantity = isSome ? reserveDecimal(main, Number(line.unitMeasure)) : ''
  line.auxiliaryStockOutQuantity = isSome ? reserveDecimal(auxiliary, Number(line.auxiliaryUnitMeasure)) : ''
}

/** The quantity in the main unit was typed. */
export function changeQuantity(line: OtherStockOutLine) {
  if (validatenull(line.auxiliaryUnitMeasure) || !isRelated(line)) return
  const typed = decimal(line.stockOutQuantity)
  fill(line, typed, typed.times(decimal(line.coefficient)))
}

/** The quantity in the auxiliary unit was typed. */
export function changeSubQuantity(line: OtherStockOutLine) {
  if (line.fixedUnit === '0' || validatenull(line.unitMeasure)) return
  const typed = decimal(line.auxiliaryStockOutQuantity)
  if (isRelated(line)) fill(line, typed.div(decimal(line.coefficient)), typed)
  else line.auxiliaryStockOutQuantity = ''
}

const lineRules: Rule<OtherStockOutLine>[] = [
  [line => !decimal(line.stockOutQuantity).gt(0), '出库数量不可小于0'],
  [line => !line.factoryCode, '工厂不可为空'],
  [line => !line.warehouseCode, '仓库不可为空'],
]

type Availability = (line: OtherStockOutLine) => Promise<number>

async function lineFault(line: OtherStockOutLine, querydate: Availability) {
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

/** All that is wrong with the lines, in their order. */
export async function linesFault(lines: OtherStockOutLine[], querydate: Availability): Promise<string> {
  if (!lines.length) return '请选择物料数据'
  const faults = await Promise.all(lines.map(line => lineFault(line, querydate)))
  return faults.flatMap((fault, index) => (fault ? [`行[${index + 1}]${fault}`] : [])).join(',')
}
