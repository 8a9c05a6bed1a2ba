import { quiet, type Calls, type OfTask } from '../calls'

/** An inspection of the products of a task. */
export interface TaskInspection {
  /** "PQC": an inspection during production, described by `checkPointDesc`. */
  standardType?: string
  checkPointDesc?: string
  inspDocNo?: string
  /** "JYZ": the inspection is under way. */
  taskStatus?: string
  /** "OK", "NG", or empty without a result. */
  inspResult?: string | null
  inspTime?: string | null
}

/** unconfirmed: the paths */
export const inspectionCalls = ({ tasks }: Calls) => ({
  getInspections: tasks.post<OfTask, TaskInspection[] | null>('/getQcListList', quiet),
  askForInspection: tasks.post<OfTask & { type: 'PQC'; repNum: 1 }>('/applyQualityInspection'),
})
