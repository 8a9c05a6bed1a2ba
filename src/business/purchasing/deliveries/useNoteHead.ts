import { backgroundCall } from '@/api/request'
import { detectLostAnswer, sendAndVerify, useBooking } from '@/kit/booking'
import { ignoreReportedError } from '@/kit/reportedError'
import { waitOrRetry } from '@/kit/reply'
import { firstFailure } from '@/utils/rules'
import { deepClone } from '@/utils/tool'
import { headRules } from '../arrivals/useArrival'
import { rowsOf, type ArrivalHead, type PurchasingService } from '../service'
import type { NoteDraft } from './useNote'

/**
 * Stores the header of a delivery note, since lines can only be added to a stored note. `store` returns whether the note is
 * stored. Simultaneous calls create a new note only once.
 */
export function useNoteHead(
  service: PurchasingService,
  { note, form, places, markSaved }: NoteDraft,
  nameOf: (type?: string) => string | undefined,
) {
  const book = useBooking()
  const head = (): ArrivalHead => {
    const { id, arrivalNo, receiveAddr, segment3 = '', shipDate = '', storageCode = '', vendorCode = '' } = form
    return { arrivalNo, receiveAddr, segment3, shipDate, storageCode, vendorCode, id: id || null }
  }

  /** Returns the stored note, null if there is none, or undefined if this cannot be determined. */
  async function findNote() {
    const { arrivalNo } = form
    const { data } = await service.getDelivery(arrivalNo, { options: backgroundCall })
    if (!data || data.id) return data
    const { list } = rowsOf(await service.getDeliveries({ pageNo: 1, pageSize: 10, searchKey: arrivalNo }, backgroundCall))
    return list.find(row => row.arrivalNo === arrivalNo)
  }

  let isUnanswered = false
  /** Creates the note and returns its id and number. Undefined if the user declines to repeat an unanswered request. */
  async function create() {
    const subject = `送货单 ${form.arrivalNo}`
    // If the response to an earlier attempt was lost, the note may exist already. Its number tells.
    const existingNote = isUnanswered ? await findNote().catch(ignoreReportedError) : undefined
    if (existingNote !== undefined) book.settle(subject)
    if (existingNote?.id) {
      await service.updateDeliveryHead({ ...head(), id: existingNote.id })
      return existingNote
    }
    const send = () => service.createVendorArrival(head())
    return (await book(() => detectLostAnswer(send, () => (isUnanswered = true)), subject))?.data
  }

  async function storeHead() {
    if (form.id) {
      // After a failure, show the stored note: a colleague may have delivered it in the meantime.
      const reloadNote = async () => (await note.reload()) && false
      await sendAndVerify(() => service.updateDeliveryHead(head()), reloadNote)
      return true
    }
    // The header of a new note contains the receipt place. If the list of places does not load, the note is created without one.
    if (places.state === 'asked') await waitOrRetry(places)
    const sentForm = deepClone(form)
    const newNote = await create()
    if (!newNote) return false
    const { id, arrivalNo } = newNote
    Object.assign(form, { id, arrivalNo })
    markSaved({ ...sentForm, id, arrivalNo })
    await note.reload()
    return true
  }

  let pendingStore: Promise<boolean> | undefined
  return {
    isStoring: () => !!pendingStore,
    async store(refuse: (fault: string) => void): Promise<boolean> {
      await pendingStore?.catch(ignoreReportedError)
      const fault = firstFailure(headRules, { ...form, cgTypeName: nameOf(form.segment3) })
      if (fault) {
        refuse(fault)
        return false
      }
      pendingStore = storeHead().finally(() => (pendingStore = undefined))
      return pendingStore
    },
  }
}
