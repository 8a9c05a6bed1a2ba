import type { Option } from '@/kit/notices/pickOne'
import type { Rule } from '@/utils/rules'
import { standardActions, vantrelActions, type IssueAction } from './actions'
import { standardIssueFiles, vantrelIssueFiles, type IssueFileStores } from './files'
import type { IssueHandling } from './records'
import { createIssueTrackingService, type IssueTrackingService } from './service'

/** What differs between the editions of the issue screens. */
export interface IssueEdition {
  service: IssueTrackingService
  files: IssueFileStores
  /** Word for "issue" in titles and labels. */
  word: '问题' | '异常'
  actions: IssueAction[]
  /** Options for the result of the handling. */
  results: Option[]
  /** Whether the handling has a field for the detail of the category, instead of a required description. */
  namesDetail: boolean
  handlingRules: Rule<IssueHandling>[]
}

const commonResults: Option[] = [
  { value: '1', label: '已处理' },
  { value: '2', label: '未处理' },
]
const commonRules: Rule<IssueHandling>[] = [
  [({ treatmentMeas }) => !treatmentMeas, '处理措施不能为空'],
  [({ abnormal }) => !abnormal, '异常原因不能为空'],
  [({ processResult }) => !processResult, '处理结果不能为空'],
]

export const standardIssues: IssueEdition = {
  service: createIssueTrackingService('/pm/web'),
  files: standardIssueFiles,
  word: '问题',
  actions: standardActions,
  results: commonResults,
  namesDetail: false,
  handlingRules: [[({ dealQuestionDesc }) => !dealQuestionDesc, '问题说明不能为空'], ...commonRules],
}

export const vantrelIssues: IssueEdition = {
  service: createIssueTrackingService('/ipem/ipm/web'),
  files: vantrelIssueFiles,
  word: '异常',
  actions: vantrelActions,
  results: [...commonResults, { value: '3', label: '已处理仍需跟进' }, { value: '4', label: '未处理仍需跟进' }],
  namesDetail: true,
  handlingRules: [[({ questionDetails }) => !questionDetails, '异常明细不能为空'], ...commonRules],
}
