/*
 * Checks the rules for an inspection result without a screen: the body that is sent, the reasons
 * to refuse it and the question before a task is finished. The tests share one task of 100 pieces
 * and vary the quantities of three parts.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/utils/rules'
import { checkResult, defectPart, doubtAbout, firstParts, refusals } from './result'

/**
 * The quantity is text with six decimals. `orderCode` must not turn up in the result, which
 * `toEqual` would notice.
 */
const task = {
  checkTaskNo: 'QJ1',
  checkNum: '100.000000',
  productCode: 'M1',
  productName: '支架',
  materialCode: 'M2',
  proBatchNo: 'B1',
  orderCode: 'SC1',
}
const good = { warehouseCode: 'W102', warehouseName: '成品仓' }

/** Result with the quantities of good, downgraded and scratched pieces. `isOpen`: the downgraded ones have no warehouse yet. */
function resultOf([first, second, third]: (number | string)[], isOpen = false) {
  // The defect follows the two first parts, so quantities are matched by position.
  const allParts = [...firstParts(), defectPart('不良-划伤')]
  const parts = allParts.map((part, at) => ({
    ...part,
    ...(isOpen && at === 1 ? {} : good),
    stockInNum: [first, second, third][at],
  }))
  return { task, parts }
}

test('a result is sent by quality class, with the product fields of the task', () => {
  const { checkTaskNo, productCode, productName, materialCode, proBatchNo } = task
  // Text becomes a number, and an empty quantity becomes 0.
  expect(checkResult(resultOf(['60.5', '', 9.5]))).toEqual({
    list: [
      { checkTaskNo, stockInNum: 60.5, stockType: '1', qualityType: '良品', remark: '', ...good },
      { checkTaskNo, stockInNum: 0, stockType: '2', qualityType: '降级', remark: '', ...good },
      { checkTaskNo, stockInNum: 9.5, stockType: '3', qualityType: '不良-划伤', remark: '', ...good },
    ],
    checkTaskNo,
    productCode,
    productName,
    materialCode,
    proBatchNo,
  })
})

// In the first case 60 + 50 also exceeds 100, which shows the order of the rules. In the second,
// 60 + 40 + 0.01 is just too much.
test.each<[title: string, quantities: number[], isOpen: boolean, message?: string, checkNum?: string | null]>([
  ['a missing warehouse comes first', [60, 50, 0], true, '请选择仓库！'],
  ['no more than there was', [60, 40, 0.01], false, '提交失败，总数超过检验数量！'],
  ['exactly all, which is no matter of floating points', [99.7, 0.1, 0.2], false, undefined],
  ['what there is none of needs no warehouse', [10, 0, 0], true, undefined],
  ['nobody says how many there are', [10, 0, 0], false, undefined, null],
])('%s', (_, quantities, isOpen, message, checkNum = task.checkNum) => {
  // The default replaces undefined but not null, so null reaches the task as an unknown total.
  expect(firstFailure(refusals, { ...resultOf(quantities, isOpen), task: { ...task, checkNum } })).toBe(message)
})

// 100 - 60 - 30 leaves 10 pieces to ask about; with 60, 30 and 10 nothing is left.
test.each<[title: string, quantities: number[], question?: RegExp, checkNum?: null]>([
  ['a part', [60, 30, 0], /^还有10未归类/],
  ['all of it', [0, 0, 0], /^还有100未归类/],
  ['nothing', [60, 30, 10], undefined],
  ['nobody knows what, and nothing was entered', [0, 0, 0], /^所有数量都是 0/, null],
])(
  'before a task is finished, the inspector is asked about pieces without a quality class: %s',
  (_, quantities, question, checkNum) => {
    // Spreading `false` adds nothing, so the total of the task stays unless the case says null.
    const doubt = doubtAbout({ ...resultOf(quantities), task: { ...task, ...(checkNum === null && { checkNum }) } })
    if (question) expect(doubt).toMatch(question)
    else expect(doubt).toBeUndefined()
  },
)
