import type { Option } from '@/kit/notices/pickOne'
import type { Rule } from '@/utils/rules'
import { standardActions, vantrelActions, type IssueAction } from './actions'
import { standardIssueFiles, vantrelIssueFiles, type IssueFileStores } from './files'
import type { IssueHandling } from './records'
import { createIssues, type Issues } from './service'

/** What an edition does in its own way with issues. */
export interface IssueEdition {
  service: Issues
  files: IssueFileStores
  /** What an issue is called in the texts. */
  word: '问题' | '异常'
  actions: IssueAction[]
  /** How the handling of an issue can end. */
  results: Option[]
  /** Whoever handles it says once more what it was, out of the details of its category. */
  namesDetail: boolean
  handlingRules: Rule<IssueHandling>[]
}

const results: Option[] = [
  { value: '1', label: '已处理' },
  { value: '2', label: '未处理' },
]
const commonRules: Rule<IssueHandling>[] = [
  [({ treatmentMeas }) => !treatmentMeas, '处理措施不能为空'],
  [({ abnormal }) => !abnormal, '异常原因不能为空'],
  [({ processResult }) => !processResult, '处理结果不能为空'],
]

export const standardIssues: IssueEdition = {
  service: createIssues('/pm/web'),
  files: standardIssueFiles,
  word: '问题',
  actions: standardActions,
  results,
  namesDetail: false,
  handlingRules: [[({ dealQuestionDesc }) => !dealQuestionDesc, '问题说明不能为空'], ...commonRules],
}

export const vantrelIssues: IssueEdition = {
  service: createIssues('/ipem/ipm/web'),
  files: vantrelIssueFiles,
  word: '异常',
  actions: vantrelActions,
  results: [...results, { value: '3', label: '已处理仍需跟进' }, { value: '4', label: '未处理仍需跟进' }],
  namesDetail: true,
  handlingRules: [[({ questionDetails }) => !questionDetails, '异常明细不能为空'], ...commonRules],
}
