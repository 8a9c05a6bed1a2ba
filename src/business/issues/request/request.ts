import { issueCodes, issueForm, requestOf, type IssueForm } from '@/components/issues/issueForm'
import { isAlike } from '@/kit/typed'
import type { Rule } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { mostFiles, requestFiles } from '../files'
import type { Issue, IssueFile, IssueFiles } from '../records'

/** What is entered for a request. */
export interface RequestDraft {
  form: IssueForm
  files: IssueFile[]
}

export const newRequest = (): RequestDraft => ({ form: issueForm(), files: [] })

/** A request as it was saved. */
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
  [({ files }) => files.length > mostFiles, `上传文件不能超过${mostFiles}个`],
]

/** What a new request is about: it has no id yet. */
export const subjectOf = (request: ReturnType<typeof requestOf>) =>
  [request.questionCategory, ...issueCodes.filter(code => code.endsWith('Code')).map(code => request[code]), '申请单'].join(' ')

/** To be kept, or to be raised. */
export type RequestWay = 'saveRequest' | 'submitRequest'

/** Whether the service has what was sent, by what it says now. */
export const hasTaken = (way: RequestWay, sent: ReturnType<typeof requestOf>, now: Issue) =>
  isAlike(sent, requestOf(draftOf({ issue: now, files: {} }).form)) && (way === 'saveRequest' || String(now.status) !== '1')
