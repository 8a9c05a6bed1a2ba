import type { IssueEdition } from '../edition'
import { handlingFiles } from '../files'
import type { Issue, IssueFile, IssueHandling } from '../records'
import type { StoredIssue } from '../service'

/** Draft of the handling. It has no nested form, since the changes of several users are merged field by field. */
export type HandlingDraft = IssueHandling & { files: IssueFile[] }

const handlingOf = (issue: StoredIssue['issue'], { namesDetail }: Pick<IssueEdition, 'namesDetail'>): IssueHandling => ({
  ...(namesDetail && { questionDetails: String(issue.questionDetails ?? '') }),
  dealQuestionDesc: issue.dealQuestionDesc ?? '',
  treatmentMeas: issue.treatmentMeas ?? '',
  abnormal: String(issue.abnormal ?? ''),
  longTerm: String(issue.longTerm) === 'true',
  processResult: String(issue.processResult ?? ''),
})

export const draftOf = ({ issue, files }: StoredIssue, edition: Pick<IssueEdition, 'namesDetail'>): HandlingDraft => ({
  ...handlingOf(issue, edition),
  files: handlingFiles(files),
})

/** Request body for the handling, without surrounding blanks. */
export const bodyOf = ({ files: _files, ...fields }: HandlingDraft): IssueHandling => ({
  ...fields,
  dealQuestionDesc: fields.dealQuestionDesc.trim(),
  treatmentMeas: fields.treatmentMeas.trim(),
})

/** Service method that stores the handling: as a draft, or submitted to the user who raised the issue. */
export type HandlingMethod = 'saveHandling' | 'submitHandling'

/** Whether the handling is submitted: "6" handled, "7" closed. */
export const isSubmitted = ({ status }: Issue) => ['6', '7'].includes(String(status))
