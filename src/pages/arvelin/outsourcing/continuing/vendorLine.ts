import { decimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { computeQuantity, lossAfter, areFilledIn, validQuantityMinAndMax, type Counting } from '../outsourcingRules'
import type { Figure } from '../records'

/** Quantity that is sent on to one vendor, and the quantity expected back. */
export interface VendorDetailEntry {
  row_id?: string
  outsourceSupplier: string
  outsourceSupplierNo: string
  sendNumApply: Figure
  outsourceNum: Figure
  lossRatio: Figure
  outsourceDeliveryDate: string
  remark: string
}

export const emptyLine = (): VendorDetailEntry => ({
  outsourceSupplier: '',
  outsourceSupplierNo: '',
  sendNumApply: 0,
  outsourceNum: 0,
  lossRatio: '',
  outsourceDeliveryDate: '',
  remark: '',
})

/**
 * Fields that change after the issued quantity was typed, such as the expected one. `lossRate`: that of the process. Orders that
 * are counted with a loss rate use that of the line instead.
 */
export function fieldsAfterIssue(line: VendorDetailEntry, counting: Counting, lossRate: Figure): Partial<VendorDetailEntry> {
  if (isNull(line.sendNumApply)) return {}
  const sendNumApply = validQuantityMinAndMax(line.sendNumApply)
  if (counting !== 'loss') return { sendNumApply, outsourceNum: computeQuantity(lossRate, sendNumApply) }
  const { lossRatio, expected } = lossAfter.issued({
    issued: sendNumApply,
    lossRatio: line.lossRatio,
    expected: line.outsourceNum,
  })
  return { sendNumApply, lossRatio, outsourceNum: expected }
}

/** The line with the loss rate of another process, and the quantity that is then expected. */
export const withLossRate = (line: VendorDetailEntry, rate: number, counting: Counting): VendorDetailEntry => ({
  ...line,
  lossRatio: counting === 'loss' ? rate : line.lossRatio,
  outsourceNum: isNull(line.sendNumApply) ? line.outsourceNum : computeQuantity(rate, line.sendNumApply),
})

/** Whether the figures of a line are calculated from a loss rate, and not typed. */
export function followsRate(line: VendorDetailEntry, rate: number, counting: Counting) {
  const calculatedLine = withLossRate(line, rate, counting)
  return (['lossRatio', 'outsourceNum'] as const).every(field => decimal(line[field]).eq(decimal(calculatedLine[field])))
}

const moreThanIssued = ({ outsourceNum, sendNumApply }: VendorDetailEntry) => decimal(outsourceNum).gt(decimal(sendNumApply))

const plainRules: Rule<VendorDetailEntry>[] = [
  [moreThanIssued, '委外数量不可大于发料数量'],
  [({ sendNumApply, outsourceNum }) => !areFilledIn({ sendNumApply, outsourceNum }), '请输入必填项且大于0'],
]

export const lineRules: Record<Counting, Rule<VendorDetailEntry>[]> = {
  plain: plainRules,
  packets: plainRules,
  loss: [
    [line => isNull(line.sendNumApply), '请填写发料数量'],
    [line => decimal(line.sendNumApply).eq(0), '发料数量必须大于0'],
    [line => isNull(line.lossRatio), '请填写损耗率%'],
    [line => decimal(line.lossRatio).gt(100), '损耗率%不可大于100'],
    [line => isNull(line.outsourceNum), '请填写预计收料数量'],
    [line => decimal(line.outsourceNum).eq(0), '预计收料数量必须大于0'],
    [moreThanIssued, '预计收料数不可大于发料数量'],
  ],
}
