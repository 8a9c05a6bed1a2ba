/*
 * Derives the texts and the tag of a report for display.
 */
import { shortenNumbers } from '@/utils/decimal'
import type { ProcessReport } from '../records'

export const isWaiting = ({ recordStatusName }: ProcessReport) => recordStatusName === '已报工'

/**
 * Only the name of the state counts, so a report without one shows as approved.
 */
export const approvalStatus = (record: ProcessReport) =>
  isWaiting(record) ? { text: '待审批', type: 'warning' } : { text: '已审批', type: 'success' }

/**
 * Without reasons the text is empty.
 */
export const reasonsText = ({ badContentMatchingNum }: ProcessReport) =>
  (badContentMatchingNum ?? []).map(({ reason, number }) => `${reason}:${shortenNumbers(number)}`).join(' ')
