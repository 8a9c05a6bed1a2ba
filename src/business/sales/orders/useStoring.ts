import type { ApiResponse } from '@/api/request'
import { sendAndLook, useBooking } from '@/kit/booking'
import type { Reply } from '@/kit/reply'
import { isAlike } from '@/kit/typed'
import type { SalesEdition } from '../edition'
import type { SalesOrder, StoredOrder } from '../records'
import type { OrderInHand } from './bodies'
import { orderInHand, writtenIn } from './inHand'
import { filesOf } from './useOrderFiles'

interface Stored {
  edition: SalesEdition
  /** As it is stored, if it is. */
  order: Reply<StoredOrder | null>
  load: () => Promise<StoredOrder | null>
}

const progressOf = ({ omState, approvalInstanceId }: SalesOrder) => [omState, approvalInstanceId ?? ''].join()

/**
 * Gives a written order to the service; nothing: the user does not want to send it once more. `submits`: it goes on its way, and is not
 * only kept.
 */
export function useStoring(form: OrderInHand, { edition, order, load }: Stored) {
  const { service } = edition
  let book = useBooking()
  let isSentOn = false

  /** Whether the service has a stored order as it was sent. Somebody else may have sent it on meanwhile. */
  async function isThere(submits: boolean) {
    const found = await load()
    if (!found) return false
    // Nobody has to wonder any more.
    book = useBooking()
    isSentOn = progressOf(found) !== progressOf(form.head)
    if (submits) return isSentOn
    const files = edition.filesGoAlong ? await filesOf(found.id, edition) : form.files
    return isAlike(writtenIn({ ...orderInHand(found, edition), files }), writtenIn(form))
  }

  async function send(body: SalesOrder, submits: boolean): Promise<Pick<ApiResponse, 'msg'>> {
    if (!form.head.id) return service.orderCreate(body)
    const reply = await sendAndLook(
      () => service.orderSave(body),
      () => isThere(submits),
    )
    return reply ?? { msg: '' }
  }

  return (body: SalesOrder, submits: boolean) =>
    book(() => send(body, submits)).catch(async error => {
      if (isSentOn) await order.again()
      throw error
    })
}
