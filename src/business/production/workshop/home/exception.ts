import { issueForm, type IssueForm } from '@/components/issues/issueForm'
import type { Rule } from '@/utils/rules'
import type { WorkshopTask } from '../records'

/** Form for a problem with a task, filled in with the workshop of the task. */
export const exceptionOf = ({
  productionOrderCode,
  processName,
  factoryCode,
  workShopCode,
  workShopName,
}: WorkshopTask): IssueForm =>
  issueForm({
    // The description names the task, so that it can be found.
    questionDesc: `${productionOrderCode} ${processName ?? ''}：`,
    factoryCode: factoryCode ?? '',
    workshopCode: workShopCode ?? '',
    workshopCodeName: workShopName ?? '',
  })

export const exceptionRules: Rule<IssueForm>[] = [
  [form => !form.questionCategory, '异常类型不能为空'],
  [form => !form.questionDetails, '异常明细不能为空'],
]
