import type { IssueRequest } from '@/api/issues'

export type IssueCode = Exclude<keyof IssueRequest, 'questionDesc'>

type Named = Record<IssueCode | `${IssueCode}Name`, string>
/** What somebody reports: codes, each with its name, which is only shown. */
export type IssueForm = IssueRequest & Named

export const issueCodes: IssueCode[] = [
  'questionCategory',
  'questionDetails',
  'factoryCode',
  'workshopCode',
  'storehouseCode',
  'productionLineCode',
  'stationCode',
]

/** The form as it begins. A code without a name gets it once the form shows. */
export const issueForm = (given: Partial<IssueForm> = {}): IssueForm => ({
  ...(Object.fromEntries(issueCodes.flatMap(code => [code, `${code}Name`]).map(field => [field, ''])) as Named),
  questionDesc: '',
  ...given,
})

export const requestOf = (form: IssueForm): IssueRequest => ({
  ...(Object.fromEntries(issueCodes.map(code => [code, form[code]])) as Record<IssueCode, string>),
  questionDesc: form.questionDesc.trim(),
})
