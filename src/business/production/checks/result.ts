import { cutDecimal, decimal, sumOf } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { Quantity } from '../records'
import type { CheckTask } from './service'

/** Part of the inspected pieces, with the same quality class and warehouse. */
export interface CheckedPart {
  stockInNum: Quantity
  /** "1": good, "2": downgraded, "3": defective. */
  stockType: string
  /** Name of the quality class. It is unique within a result. */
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

export interface CheckedTask {
  task: CheckTask
  parts: CheckedPart[]
}

export const checkedQuantity = (parts: CheckedPart[]) => sumOf(parts, ({ stockInNum }) => stockInNum)

/** Quantity without a quality class. Undefined if the task does not say how many pieces there are. */
export const unclassifiedQuantity = ({ task, parts }: CheckedTask) =>
  isNull(task.checkNum) ? undefined : decimal(task.checkNum).minus(checkedQuantity(parts)).toNumber()

/** Limits for the quantity of a part. They allow for the whole quantity, with all its decimals. */
export const limitsOf = ({ checkNum }: CheckTask) => ({
  max: Math.max(100000, decimal(checkNum).toNumber()),
  places: cutDecimal(checkNum, 2).eq(decimal(checkNum)) ? 2 : 6,
})

export const lacksStorage = ({ stockInNum, warehouseCode, warehouseName }: CheckedPart) =>
  decimal(stockInNum).gt(0) && !warehouseCode && !warehouseName

/** Reasons why a result is not sent. The user sees the message of the first one that applies. */
export const refusals: Rule<CheckedTask>[] = [
  [({ parts }) => parts.some(lacksStorage), '请选择仓库！'],
  [checkedTask => Number(unclassifiedQuantity(checkedTask)) < 0, '提交失败，总数超过检验数量！'],
]

/**
 * Question before the task is finished, since pieces without a quality class never get into stock. Undefined if there is nothing
 * to ask.
 */
export function doubtAbout(checkedTask: CheckedTask): string | undefined {
  const unclassified = unclassifiedQuantity(checkedTask)
  if (unclassified) return `还有${unclassified}未归类，提交后无法再入库，是否继续？`
  return checkedQuantity(checkedTask.parts) ? undefined : '所有数量都是 0，提交后任务即完成。确定提交吗？'
}

export function checkResult({ task, parts }: CheckedTask) {
  const { checkTaskNo, productCode, productName, productSpec, materialCode, materialName, materialSpec, proBatchNo } = task
  return {
    list: parts.map(checkedPart => ({ checkTaskNo, ...checkedPart, stockInNum: decimal(checkedPart.stockInNum).toNumber() })),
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
