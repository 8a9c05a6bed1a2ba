import { pageLink } from '@/kit/pages/link'

interface OfTask {
  /** Number of the task. */
  code: string
}

/** Page to type a task number, if there is no label to scan. */
export const taskNumber = './productOrderCode'
/** Page for a new report. */
export const newPieceReport = pageLink<OfTask>('./newAddReport', '', { code: true })
/** Page of a task with its piecework reports. */
export const taskPieces = pageLink<OfTask>('./taskDetail', '', { code: true })
/** Page of a single report. */
export const pieceReport = pageLink<OfTask & { id: string }>('./reportDetail', '', { code: true, id: true })
