import { cutDecimal, decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { CheckTask } from './service'

/** How many of the inspected pieces are of one class of quality, and where they go. */
export interface CheckedPart {
  stockInNum: Quantity
  /** "1": good, "2": of lower grade, "3": with a defect. */
  stockType: string
  /** Its name. No two parts share it. */
  qualityType: string
  warehouseCode: string
  warehouseName: string
  remark: string
}

const part = (stockType: string, qualityType: string): CheckedPart => ({
  stockInNum: 0,
  stockType,
  qualityType,
  warehouseCode: '',
  warehouseName: '',
  remark: '',
})
export const firstParts = () => [part('1', '良品'), part('2', '降级')]
export const defectPart = (qualityType: string) => part('3', qualityType)
export const isGood = ({ stockType }: CheckedPart) => stockType === '1'

export interface Checked {
  task: CheckTask
  parts: CheckedPart[]
}

export const checkedQuantity = (parts: CheckedPart[]) => sumOf(parts, ({ stockInNum }) => stockInNum)

/** How many have not been put into a class yet. Nothing: the task does not say how many there are. */
export const leftToCheck = ({ task, parts }: Checked) =>
  isNull(task.checkNum) ? undefined : decimal(task.checkNum).minus(checkedQuantity(parts)).toNumber()

/** Each part may be as much as there is, and as exact. */
export const limitsOf = ({ checkNum }: CheckTask) => ({
  max: Math.max(100000, decimal(checkNum).toNumber()),
  places: cutDecimal(checkNum, 2).eq(decimal(checkNum)) ? 2 : 6,
})

export const isHomeless = ({ stockInNum, warehouseCode, warehouseName }: CheckedPart) =>
  decimal(stockInNum).gt(0) && !warehouseCode && !warehouseName

/** Why a result is not sent, in the order in which the user is told. */
export const refusals: Rule<Checked>[] = [
  [({ parts }) => parts.some(isHomeless), '请选择仓库！'],
  [checked => Number(leftToCheck(checked)) < 0, '提交失败，总数超过检验数量！'],
]

/** What the user is asked before the task is done with: what has no class by then never comes into stock. */
export function doubtAbout(checked: Checked): string | undefined {
  const left = leftToCheck(checked)
  if (left) return `还有${left}未归类，提交后无法再入库，是否继续？`
  return checkedQuantity(checked.parts) ? undefined : '所有数量都是 0，提交后任务即完成。确定提交吗？'
}

export function checkResult({ task, parts }: Checked) {
  const { checkTaskNo, productCode, productName, productSpec, materialCode, materialName, materialSpec, proBatchNo } = task
  return {
    list: parts.map(entered => ({ checkTaskNo, ...entered, stockInNum: decimal(entered.stockInNum).toNumber() })),
    checkTaskNo,
    productCode,
    productName,
    productSpec,
    materialCode,
    materialName,
    materialSpec,
    proBatchNo,
  }
}
export type CheckResult = ReturnType<typeof checkResult>
