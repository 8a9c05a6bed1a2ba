import type { Ref } from 'vue'
import { sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { PurchasingEdition } from '../edition'
import { arrivalList, elsewhere } from '../links'
import type { PurchaseArrival } from '../records'

/** Gives an arrival up, after asking: the app has no way back. */
export function useNullify(
  edition: Pick<PurchasingEdition, 'service' | 'pagesOf'>,
  form: Ref<PurchaseArrival | undefined>,
  arrival: Reply<unknown>,
) {
  const { leaveTo } = usePage()
  return useSubmit(async () => {
    if (!(await askUser('作废后不能恢复，确定作废该到货单吗？'))) return
    await sendAndLook(
      () => edition.service.nullify(form.value!.id),
      async () => (await arrival.again()) && form.value?.status === 'nullify',
    )
    await leaveTo('操作成功', elsewhere(edition, arrivalList))
  })
}
