import { quiet, type Calls, type OfTask } from '../calls'

/** An inspection of what a task makes. */
export interface TaskInspection {
  /** "PQC" while it is made: `checkPointDesc` says at which point. */
  standardType?: string
  checkPointDesc?: string
  inspDocNo?: string
  /** "JYZ": under way. */
  taskStatus?: string
  /** "OK", "NG", or nothing as long as it is not judged. */
  inspResult?: string | null
  inspTime?: string | null
}

/** All of it is unconfirmed. */
export const inspectionCalls = ({ tasks }: Calls) => ({
  getInspections: tasks.post<OfTask, TaskInspection[] | null>('/getQcListList', quiet),
  askForInspection: tasks.post<OfTask & { type: 'PQC'; repNum: 1 }>('/applyQualityInspection'),
})
