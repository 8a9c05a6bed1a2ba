import { aside } from '@/api/request'
import { noticeLost, sendAndLook, useBooking } from '@/kit/booking'
import { ignoreRefusal } from '@/kit/refused'
import { untilAnswered } from '@/kit/reply'
import { firstFailure } from '@/utils/rules'
import { deepClone } from '@/utils/tool'
import { headRules } from '../arrivals/useArrival'
import { rowsOf, type ArrivalHead, type PurchasingService } from '../service'
import type { NoteDraft } from './useNote'

/**
 * Stores the head of a delivery note, since lines are only added to one that is there. Says whether it is. A new one is created once,
 * whoever asks for it first.
 */
export function useNoteHead(
  service: PurchasingService,
  { note, form, places, wasKept }: NoteDraft,
  nameOf: (type?: string) => string | undefined,
) {
  const book = useBooking()
  const head = (): ArrivalHead => {
    const { id, arrivalNo, receiveAddr, segment3 = '', shipDate = '', storageCode = '', vendorCode = '' } = form
    return { arrivalNo, receiveAddr, segment3, shipDate, storageCode, vendorCode, id: id || null }
  }

  /** The note as the service has it, or null where it has none. Nothing: nobody can say. */
  async function findNote() {
    const { arrivalNo } = form
    const { data } = await service.getDelivery(arrivalNo, { options: aside })
    if (!data || data.id) return data
    const { list } = rowsOf(await service.getDeliveries({ pageNo: 1, pageSize: 10, searchKey: arrivalNo }, aside))
    return list.find(row => row.arrivalNo === arrivalNo)
  }

  let isDoubtful = false
  /** The id and the number of the new note. Nothing: the user did not want to send it again. */
  async function create() {
    const subject = `送货单 ${form.arrivalNo}`
    // A note whose creation nobody answered may be there all the same: its number says so. If not, it is created now.
    const known = isDoubtful ? await findNote().catch(ignoreRefusal) : undefined
    if (known !== undefined) book.settle(subject)
    if (known?.id) {
      await service.updateDeliveryHead({ ...head(), id: known.id })
      return known
    }
    const send = () => service.createVendorArrival(head())
    return (await book(() => noticeLost(send, () => (isDoubtful = true)), subject))?.data
  }

  async function storeHead() {
    if (form.id) {
      // Somebody else may have sent it by now: then it shows as it is.
      const look = async () => (await note.again()) && false
      await sendAndLook(() => service.updateDeliveryHead(head()), look)
      return true
    }
    // A new one says where the goods go. Without the list of places it is created all the same.
    if (places.state === 'asked') await untilAnswered(places)
    const sent = deepClone(form)
    const created = await create()
    if (!created) return false
    const { id, arrivalNo } = created
    Object.assign(form, { id, arrivalNo })
    wasKept({ ...sent, id, arrivalNo })
    await note.again()
    return true
  }

  let storing: Promise<boolean> | undefined
  return {
    isStoring: () => !!storing,
    async store(refuse: (fault: string) => void): Promise<boolean> {
      await storing?.catch(ignoreRefusal)
      const fault = firstFailure(headRules, { ...form, cgTypeName: nameOf(form.segment3) })
      if (fault) {
        refuse(fault)
        return false
      }
      storing = storeHead().finally(() => (storing = undefined))
      return storing
    },
  }
}
