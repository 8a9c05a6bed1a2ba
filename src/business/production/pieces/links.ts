import { pageLink } from '@/kit/pages/link'

interface OfTask {
  /** The number of the task. */
  code: string
}

/** To type the number of a task that has no label at hand. */
export const taskNumber = './productOrderCode'
/** To report the pieces that somebody has made. */
export const newPieceReport = pageLink<OfTask>('./newAddReport', '', { code: true })
/** A task with all that was reported of it by the piece. */
export const taskPieces = pageLink<OfTask>('./taskDetail', '', { code: true })
/** One report of a task. */
export const pieceReport = pageLink<OfTask & { id: string }>('./reportDetail', '', { code: true, id: true })
