import { issueForm, type IssueForm } from '@/components/issues/issueForm'
import type { Rule } from '@/utils/rules'
import type { WorkshopTask } from '../records'

/** It mostly happens where the task is done. */
export const exceptionOf = ({
  productionOrderCode,
  processName,
  factoryCode,
  workShopCode,
  workShopName,
}: WorkshopTask): IssueForm =>
  issueForm({
    // Whoever sees to it has to find the task.
    questionDesc: `${productionOrderCode} ${processName ?? ''}：`,
    factoryCode: factoryCode ?? '',
    workshopCode: workShopCode ?? '',
    workshopCodeName: workShopName ?? '',
  })

export const exceptionRules: Rule<IssueForm>[] = [
  [form => !form.questionCategory, '异常类型不能为空'],
  [form => !form.questionDetails, '异常明细不能为空'],
]
