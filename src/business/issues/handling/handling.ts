import type { IssueEdition } from '../edition'
import { handlingFiles } from '../files'
import type { Issue, IssueFile, IssueHandling } from '../records'
import type { FoundIssue } from '../service'

/** What is entered about an issue, where colleagues may enter something too: each field counts for itself. */
export type HandlingDraft = IssueHandling & { files: IssueFile[] }

const handlingOf = (issue: FoundIssue['issue'], { namesDetail }: Pick<IssueEdition, 'namesDetail'>): IssueHandling => ({
  ...(namesDetail && { questionDetails: String(issue.questionDetails ?? '') }),
  dealQuestionDesc: issue.dealQuestionDesc ?? '',
  treatmentMeas: issue.treatmentMeas ?? '',
  abnormal: String(issue.abnormal ?? ''),
  longTerm: String(issue.longTerm) === 'true',
  processResult: String(issue.processResult ?? ''),
})

export const draftOf = ({ issue, files }: FoundIssue, edition: Pick<IssueEdition, 'namesDetail'>): HandlingDraft => ({
  ...handlingOf(issue, edition),
  files: handlingFiles(files),
})

/** As it is sent. Blanks say nothing. */
export const bodyOf = ({ files: _files, ...entry }: HandlingDraft): IssueHandling => ({
  ...entry,
  dealQuestionDesc: entry.dealQuestionDesc.trim(),
  treatmentMeas: entry.treatmentMeas.trim(),
})

/** To be kept, or to be handed in to whoever has raised the issue. */
export type HandlingWay = 'saveHandling' | 'submitHandling'

/** "6": it was handed in, "7": and closed. */
export const isHandedIn = ({ status }: Issue) => ['6', '7'].includes(String(status))
