import { plainTasks, type TaskEdition } from '../tasks/edition'

/** Options of an edition for piecework reports. */
export interface PieceEdition extends Pick<TaskEdition, 'taskQuery'> {
  /** User name in the format in which the service expects it to look up reports. */
  formatUserName: (name: string) => string | string[]
}

export const plainPieces: PieceEdition = { taskQuery: plainTasks.taskQuery, formatUserName: name => name }
