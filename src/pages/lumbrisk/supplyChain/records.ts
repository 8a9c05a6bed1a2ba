import type { Sparse } from '@/utils/sparse'

export type CheckStatus = 'CHECKING' | 'CONFIRMING' | 'CONFIRMED' | 'RETURNED'
export type CheckResult = 'NORMAL' | 'ABNORMAL'

/** Data of a safety problem. */
export interface Problem {
  checkResult: string
  problemCategoryId: string
  problemCategoryName: string
  problemLevelCode: string
  problemLevelName: string
  handleMeasure: string
  handleResult: string
  /** User ids of the people in `violatorsName`. Empty if their names were typed. */
  violatorsList: string[]
  violatorsName: string
  /** Ids joined by ",". */
  rectificationPerson: string
  rectificationPersonName: string
}

/** Predefined check item of a place. Without a `projectId`, it is an additional problem. */
export interface CheckItem extends Sparse<Problem> {
  projectId?: string | null
  projectName?: string | null
  recordResult?: CheckResult | null
}

/** The check of one place. */
export interface PlaceCheck {
  /** Missing until the place is stored. The `recordId` is missing until the safety check is stored. */
  id?: string | null
  recordId?: string | null
  facCode?: string
  addressId?: string
  addressCode?: string
  addressName?: string
  /** Path of the photo in the file store, and the address for displaying it. */
  img?: string | null
  imgUrl?: string | null
  remark?: string | null
  createdBy?: string
  createTime?: string
  projects?: CheckItem[] | null
}

/** Safety check of a factory, which consists of the checks of several places. */
export interface SafetyCheck {
  id: string
  facCode?: string | null
  facName?: string | null // unconfirmed: the field name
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

/** Predefined problem with its measures. */
export interface KnownProblem {
  problemDesc?: string | null
  problemCategoryId?: string | null
  problemLevelCode?: string | null
  handleMeasure?: string | null
  /** "Y": the problem can be selected. */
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

/** Tag for a result, with an optional prefix. */
export const resultTag = (result: CheckResult, prefix = '') =>
  result === 'NORMAL' ? { text: `${prefix}正常`, type: 'success' } : { text: `${prefix}异常`, type: 'error' }

/** Additional problems are always abnormal. Check items are normal until they are rated otherwise. */
export const resultOf = ({ projectId, recordResult }: CheckItem): CheckResult =>
  projectId ? recordResult || 'NORMAL' : 'ABNORMAL'

export const overallResult = (items: readonly CheckItem[] | null = []): CheckResult =>
  items?.some(item => resultOf(item) === 'ABNORMAL') ? 'ABNORMAL' : 'NORMAL'
