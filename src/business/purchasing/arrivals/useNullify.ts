/*
 * Runs the steps of voiding in a fixed order: confirm, send, verify, mark as saved, open the list.
 * A declined confirmation ends it before anything is sent.
 */
import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { PurchasingEdition } from '../edition'
import { arrivalList, addressIn } from '../links'
import type { PurchaseArrival } from '../records'

interface OpenDocument {
  arrival: Reply<unknown>
  form: Pick<PurchaseArrival, 'id' | 'status'>
  markSaved: () => unknown
}

/** Voids an arrival or a delivery note after a confirmation, since this cannot be undone. `list`: page that opens afterwards. */
export function useNullify(
  edition: Pick<PurchasingEdition, 'service' | 'pageFolder'>,
  { arrival, form, markSaved }: OpenDocument,
  name = '到货单',
  list = arrivalList,
) {
  const { toastAndOpenList } = usePage()
  return useSubmit(async () => {
    if (!(await askUser(`作废后不能恢复，确定作废该${name}吗？`))) return
    // If the response is lost, the second callback decides: the document is reloaded, and the
    // status "nullify" proves that the request has succeeded. A failed reload proves nothing.
    await sendAndVerify(
      () => edition.service.nullify(form.id),
      async () => (await arrival.reload()) && form.status === 'nullify',
    )
    markSaved()
    await toastAndOpenList('操作成功', addressIn(edition, list))
  }, [arrival])
}
