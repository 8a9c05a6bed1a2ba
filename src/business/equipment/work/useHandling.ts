import { computed, ref } from 'vue'
import { usePresentTime } from '@/components/dates/usePresentTime'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { hasOpenCalls as isUploading } from '@/kit/notices/loading'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { findOrder } from '../detail/orderKinds'
import { deviceWork } from '../links'
import type { RepairRecord } from '../records'
import type { EquipmentService } from '../service'
import { handlingRules, newHandling, type HandlingForm } from './repair'

const isDone = (order?: RepairRecord | null) => String(order?.status) === '2'

/** State of the form for the handling of a reported fault. */
export function useHandling(service: EquipmentService) {
  const { query, goBack } = usePage(deviceWork)
  const { id, deviceId } = query.qurey

  /**
   * Number of the order. Older links contain only its id, and the number is then looked up in the device. It is kept, since the
   * device no longer lists the order once it is done.
   */
  let orderNo = query.qurey.repairOrderNo
  async function findOrderNo() {
    const device = deviceId && (await service.getDevice({ deviceId })).data
    return device ? findOrder(device, '3', id)?.repairOrderNo : undefined
  }
  async function load() {
    orderNo ||= await findOrderNo()
    return orderNo ? (await service.getRepair({ repairOrderNo: orderNo })).data?.[0] : null
  }

  /** Keeps the time of the draft. If the order is loaded late, a new time would count as one that the user has entered. */
  const handlingOf = (): HandlingForm => ({ ...newHandling(), repairDate: draft.repairDate })
  const { stored, draft, isOpen, fill, markSaved } = useDraft(load, handlingOf, {
    start: newHandling(),
    phaseOf: order => !isDone(order),
    closedMessage: '该维修单已完成，不能再修改',
  })
  // Running uploads would be lost too.
  useUnsaved(isUploading)
  const renewTime = usePresentTime(draft, 'repairDate', fill)

  const isPickingPeople = ref(false)
  const { run: submit, busy } = useSubmit(async () => {
    // Uploads that are still running belong to the request.
    if (!(await waitForLookups(() => isPickingPeople.value))) return
    renewTime()
    const fault = firstFailure(handlingRules, draft)
    if (fault) return showError(fault)
    await sendAndVerify(
      () => service.editRepair({ id, ...draft, timeConsuming: String(draft.timeConsuming) }),
      async () => isDone(await load()),
    )
    markSaved()
    await goBack()
  }, [stored])

  return {
    order: stored,
    isOpen: computed(() => !!stored.data && isOpen.value),
    form: draft,
    isPickingPeople,
    submit,
    busy,
  }
}
