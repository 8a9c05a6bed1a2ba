/*
 * Checks a rejection before it is sent and builds the body for the service. The fault that is
 * found first carries its line, if it belongs to one, so that the form can lead the user there.
 */
import { decimal } from '@/utils/decimal'
import { firstFaulty, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { RejectionDocument, RejectionLine } from '../records'

const lineRules: Rule<RejectionLine>[] = [
  [
    ({ rejectionNum }) => isNull(rejectionNum),
    ({ outsourceMaterialName }) => `物料:${outsourceMaterialName ?? ''} 拒收数量不可为空`,
  ],
]

/** What has to be mended first, and the line where. */
export function rejectionFault({ outsourceRejection, rejectionDetailList }: RejectionDocument) {
  // A fault without a `line` belongs to the head.
  if (!outsourceRejection.preparedByUserId) return { text: '请选择制单人!' }
  const faulty = firstFaulty(lineRules, rejectionDetailList)
  return faulty && { text: faulty.fault, line: faulty.entry }
}

/**
 * Quantities may be texts after typing, and they go out as numbers.
 */
export const rejectionBody = ({ outsourceRejection, rejectionDetailList }: RejectionDocument, submit: boolean) => ({
  outsourceRejection,
  rejectionDetailList: rejectionDetailList.map(line => ({ ...line, rejectionNum: decimal(line.rejectionNum).toNumber() })),
  submit,
})
