import type { IssueRequest } from '@/api/issues'

export type IssueCode = Exclude<keyof IssueRequest, 'questionDesc'>

type CodesAndNames = Record<IssueCode | `${IssueCode}Name`, string>
/** Form of an issue report: codes, each with its name, which is only shown. */
export type IssueForm = IssueRequest & CodesAndNames

export const issueCodes: IssueCode[] = [
  'questionCategory',
  'questionDetails',
  'factoryCode',
  'workshopCode',
  'storehouseCode',
  'productionLineCode',
  'stationCode',
]

/** Creates the form. Missing names are looked up once the form is shown. */
export const issueForm = (initialValues: Partial<IssueForm> = {}): IssueForm => ({
  ...(Object.fromEntries(issueCodes.flatMap(code => [code, `${code}Name`]).map(field => [field, ''])) as CodesAndNames),
  questionDesc: '',
  ...initialValues,
})

export const requestOf = (form: IssueForm): IssueRequest => ({
  ...(Object.fromEntries(issueCodes.map(code => [code, form[code]])) as Record<IssueCode, string>),
  questionDesc: form.questionDesc.trim(),
})
