/*
 * Checks a rejection before it is sent and builds the request body. `rejectionFault` has to pass
 * before `rejectionBody` is used, because the conversion turns an empty quantity into 0, which the
 * service could not tell from a 0 that was typed.
 */
import { decimal } from '@/utils/decimal'
import { firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { RejectionDocument, RejectionLine } from '../records'

/**
 * Only a missing quantity is a fault; 0 passes. The text is a function of the line, so that the
 * message can name its material.
 */
const lineRules: Rule<RejectionLine>[] = [
  [
    ({ rejectionNum }) => isNull(rejectionNum),
    ({ outsourceMaterialName }) => `物料:${outsourceMaterialName ?? ''} 拒收数量不可为空`,
  ],
]

/** First fault of a rejection, and the line that has it. */
export function rejectionFault({ outsourceRejection, rejectionDetailList }: RejectionDocument) {
  // Returned without a `line`, which tells the form to expand the head instead of the lines.
  if (!outsourceRejection.preparedByUserId) return { text: '请选择制单人!' }
  const firstFault = firstFaulty(lineRules, rejectionDetailList)
  return firstFault && { text: firstFault.fault, line: firstFault.entry }
}

export const rejectionBody = ({ outsourceRejection, rejectionDetailList }: RejectionDocument, submit: boolean) => ({
  outsourceRejection,
  rejectionDetailList: rejectionDetailList.map(line => ({ ...line, rejectionNum: decimal(line.rejectionNum).toNumber() })),
  submit,
})
