/*
 * Sends the hand-back request for an order and confirms it by reloading that order and comparing
 * its state with the one read beforehand. The ownership check and the two confirmations come
 * first, so a refusal sends nothing. The page is left only after `sendAndVerify` has returned.
 */
import { currentUser, isSameUser } from '@/api/userInfo'
import { sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { confirmLoss } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import type { Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import type { SalesEdition } from '../edition'
import type { StoredOrder } from '../records'
import { isDraft } from './orderState'

/**
 * Returns a submitted order to draft. Some users may only do so with their own orders.
 * `isUnsaved`: whether changes would be lost.
 */
export function useHandBack({ service, handsBack }: SalesEdition, order: Reply<StoredOrder | null>, isUnsaved = () => false) {
  const { toastAndGoBack } = usePage()
  const isOwn = ({ createdBy }: StoredOrder) => isSameUser(createdBy, currentUser().userName)

  const { run: handBack, busy } = useSubmit(async () => {
    // Read before sending, because the check below reloads `order.data`; without this copy the new
    // state would be compared with itself.
    const { id, omState, crossUserPermission } = order.data!
    // Both false and 'false' restrict the user to their own orders; a missing value does not.
    if (String(crossUserPermission) === 'false' && !isOwn(order.data!)) return showError('不是本人创建的订单不能进行回退操作！')
    if (!(await confirmLoss(isUnsaved)) || !(await askUser('确定进行回退操作'))) return
    const reply = await sendAndVerify(
      () => service.orderReturn(id),
      async () => {
        await order.reload()
        return String(order.data?.omState) !== String(omState)
      },
    )
    await toastAndGoBack(reply?.msg || '操作成功')
  }, [order])

  return { handBack, handingBack: busy, mayHandBack: () => !!handsBack && !!order.data?.id && !isDraft(order.data) }
}
