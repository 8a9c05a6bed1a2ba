import { plainTasks, type TaskEdition } from '../tasks/edition'

/** What an edition does in its own way with piece reports. */
export interface PieceEdition extends Pick<TaskEdition, 'asked'> {
  /** How the service is told for whom it looks up reports. */
  askedFor: (name: string) => string | string[]
}

export const plainPieces: PieceEdition = { asked: plainTasks.asked, askedFor: name => name }
