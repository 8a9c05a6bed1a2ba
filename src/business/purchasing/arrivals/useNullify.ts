import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import type { PurchasingEdition } from '../edition'
import { arrivalList, elsewhere } from '../links'
import type { ArrivalDraft } from './useArrivalDraft'

/** Gives an arrival up, after asking: the app has no way back. */
export function useNullify(edition: Pick<PurchasingEdition, 'service' | 'pagesOf'>, { arrival, form, wasKept }: ArrivalDraft) {
  const { leaveTo } = usePage()
  return useSubmit(async () => {
    if (!(await askUser('作废后不能恢复，确定作废该到货单吗？'))) return
    await sendAndLook(
      () => edition.service.nullify(form.id),
      async () => (await arrival.again()) && form.status === 'nullify',
    )
    wasKept()
    await leaveTo('操作成功', elsewhere(edition, arrivalList))
  })
}
