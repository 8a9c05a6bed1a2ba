import { taskForm } from '@/components/links'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { PurchasingEdition } from '../edition'
import type { ArrivalLine } from '../records'

/** Opens the inspection result of a delivered line. */
export function useInspectionResult({ service, inspectionAddress }: PurchasingEdition) {
  const { openPage } = usePage()
  const { run } = useSubmit(async ({ needInspect, inspectOutcome, inspectionNo = '' }: ArrivalLine) => {
    if (needInspect !== 'Y') return toast('免检物料')
    if (!inspectOutcome) return showError('质检未完成，请稍后再试')
    const { data } = await service.queryTaskCheckoutId(inspectionNo)
    if (!data?.id) return showError('获取质检单信息异常，请稍后再试')
    // vantrel and lumbrisk open a page that only needs the id.
    await openPage(taskForm, { id: data.id, isEdit: 'false', performType: '1' }, inspectionAddress)
  })
  return run
}
