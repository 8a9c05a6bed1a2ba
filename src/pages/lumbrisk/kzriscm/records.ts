import type { Sparse } from '@/utils/sparse'

export type CheckStatus = 'CHECKING' | 'CONFIRMING' | 'CONFIRMED' | 'RETURNED'
export type CheckResult = 'NORMAL' | 'ABNORMAL'

/** What is said of something unsafe. */
export interface Problem {
  checkResult: string
  problemCategoryId: string
  problemCategoryName: string
  problemLevelCode: string
  problemLevelName: string
  handleMeasure: string
  handleResult: string
  /** Ids of those who are named, unless the names were typed. */
  violatorsList: string[]
  violatorsName: string
  /** Ids joined by ",". */
  rectificationPerson: string
  rectificationPersonName: string
}

/** What is looked at in a place, or without a `projectId` a problem that was found beside it. */
export interface CheckItem extends Sparse<Problem> {
  projectId?: string | null
  projectName?: string | null
  recordResult?: CheckResult | null
}

/** The check of one place. */
export interface PlaceCheck {
  /** Missing until it is stored; so is the `recordId` until the safety check is. */
  id?: string | null
  recordId?: string | null
  facCode?: string
  addressId?: string
  addressCode?: string
  addressName?: string
  /** The picture as the service keeps it, and where it is shown from. */
  img?: string | null
  imgUrl?: string | null
  remark?: string | null
  createdBy?: string
  createTime?: string
  projects?: CheckItem[] | null
}

/** A walk through a factory, place by place. */
export interface SafetyCheck {
  id: string
  facCode?: string | null
  facName?: string | null // unconfirmed
  status?: CheckStatus
  recordResult?: CheckResult | null
  createdBy?: string
  createTime?: string
}

export interface Place {
  id: string
  addressName?: string
  addressCode?: string
  /** "1" to "4". */
  riskLevel?: string
  riskLevelName?: string
}

/** A problem that is known, with what is done about it. */
export interface KnownProblem {
  problemDesc?: string | null
  problemCategoryId?: string | null
  problemLevelCode?: string | null
  handleMeasure?: string | null
  /** "Y": it may be used. */
  status?: string
}

export interface Worker {
  id: string
  name?: string
}

export const results: { value: CheckResult; label: string }[] = [
  { value: 'NORMAL', label: '正常' },
  { value: 'ABNORMAL', label: '异常' },
]

/** A result as a tag. */
export const resultTag = (result: CheckResult, before = '') =>
  result === 'NORMAL' ? { text: `${before}正常`, type: 'success' } : { text: `${before}异常`, type: 'error' }

/** A problem is always one; anything else is fine until somebody says otherwise. */
export const resultOf = ({ projectId, recordResult }: CheckItem): CheckResult =>
  projectId ? recordResult || 'NORMAL' : 'ABNORMAL'

export const overallResult = (items: readonly CheckItem[] | null = []): CheckResult =>
  items?.some(item => resultOf(item) === 'ABNORMAL') ? 'ABNORMAL' : 'NORMAL'
