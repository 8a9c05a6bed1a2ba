/*
 * Turns a piecework report into what its card shows: title, approval status and fields.
 */
import type { Fields } from '@/components/cards/fields'
import { storedNumber } from '@/utils/decimal'
import type { PieceRecord } from './service'

/**
 * The status may be the number 0 or the text "0", so it is compared as text. Other values count as
 * approved.
 */
export const isWaiting = ({ accountStatus }: PieceRecord) => String(accountStatus) === '0'

export const titleOf = ({ repWorkName }: PieceRecord) => `${repWorkName ?? ''}提交的报工`
export const statusOf = (record: PieceRecord) =>
  isWaiting(record) ? { text: '待审', type: 'warning' } : { text: '已审', type: 'success' }

export const pieceFields: Fields<PieceRecord> = [
  ['产品', 'productContent'],
  ['报工人', 'repWorkName'],
  ['生产工序', 'processName'],
  ['报工总数', ({ repNum }) => storedNumber(repNum)],
  ['操作时间:', 'updateTime'],
]
