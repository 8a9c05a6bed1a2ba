import type { IssueRequest } from '@/api/issues'
import type { Rule } from '@/utils/rules'
import type { WorkshopTask } from '../records'

type Code = Exclude<keyof IssueRequest, 'questionDesc'>

/** What somebody reports: codes, each with its name, which is only shown. */
export type ExceptionForm = IssueRequest & Record<`${Code}Name`, string>

const codes: Code[] = [
  'questionCategory',
  'questionDetails',
  'factoryCode',
  'workshopCode',
  'storehouseCode',
  'productionLineCode',
  'stationCode',
]

/** It mostly happens where the task is done. */
export const exceptionOf = ({
  productionOrderCode,
  processName,
  factoryCode = '',
  workShopCode = '',
  workShopName,
}: WorkshopTask): ExceptionForm => ({
  ...(Object.fromEntries(codes.flatMap(code => [code, `${code}Name`]).map(field => [field, ''])) as Record<
    Code | `${Code}Name`,
    string
  >),
  // Whoever sees to it has to find the task.
  questionDesc: `${productionOrderCode} ${processName ?? ''}：`,
  factoryCode,
  workshopCode: workShopCode,
  workshopCodeName: workShopName || workShopCode,
})

export const exceptionRules: Rule<ExceptionForm>[] = [
  [form => !form.questionCategory, '异常类型不能为空'],
  [form => !form.questionDetails, '异常明细不能为空'],
]

export const requestOf = (form: ExceptionForm): IssueRequest => ({
  ...(Object.fromEntries(codes.map(code => [code, form[code]])) as Record<Code, string>),
  questionDesc: form.questionDesc.trim(),
})
