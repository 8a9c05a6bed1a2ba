import { issueCodes, issueForm, requestOf, type IssueForm } from '@/components/issues/issueForm'
import { isAlike } from '@/kit/mergeForm'
import type { Rule } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { maxFiles, requestFiles } from '../files'
import type { Issue, IssueFile, IssueFiles } from '../records'

/** Draft of the report form. */
export interface RequestDraft {
  form: IssueForm
  files: IssueFile[]
}

export const newRequest = (): RequestDraft => ({ form: issueForm(), files: [] })

/** Returns the draft for a stored issue. */
export const draftOf = ({ issue, files }: { issue: Issue; files: IssueFiles }): RequestDraft => {
  const codes = issueCodes.flatMap(code => [
    [code, String(issue[code] ?? '')],
    [`${code}Name`, issue[`${code}Str`] ?? ''],
  ])
  return {
    form: issueForm({ ...Object.fromEntries(codes), questionDesc: issue.questionDesc ?? '' }),
    files: requestFiles(files),
  }
}

export const requestRules = ({ word }: Pick<IssueEdition, 'word'>): Rule<RequestDraft>[] => [
  [({ form }) => !form.questionCategory, `${word}类别不能为空`],
  [({ form }) => !form.questionDetails, `${word}明细不能为空`],
  [({ files }) => files.length > maxFiles, `上传文件不能超过${maxFiles}个`],
]

/** Subject for `useBooking`, which identifies a new request by its values, since it has no id yet. */
export const subjectOf = (request: ReturnType<typeof requestOf>) =>
  [request.questionCategory, ...issueCodes.filter(code => code.endsWith('Code')).map(code => request[code]), '申请单'].join(' ')

/** Service method that stores the request: as a draft, or as a raised issue. */
export type RequestMethod = 'saveRequest' | 'submitRequest'

/** Whether the stored issue contains the request that was sent. */
export const isRequestStored = (method: RequestMethod, requestBody: ReturnType<typeof requestOf>, storedIssue: Issue) =>
  isAlike(requestBody, requestOf(draftOf({ issue: storedIssue, files: {} }).form)) &&
  (method === 'saveRequest' || String(storedIssue.status) !== '1')
