import { computed, reactive, ref } from 'vue'
import { sendAndLook } from '@/kit/booking'
import { leaveField } from '@/kit/leaveField'
import { isWaiting as isUploading } from '@/kit/notices/loading'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { firstFailure } from '@/utils/rules'
import { findOrder } from '../detail/orderKinds'
import { deviceWork } from '../links'
import type { RepairRecord } from '../records'
import type { EquipmentService } from '../service'
import { handlingRules, newHandling } from './repair'

/** What was done about a reported fault. */
export function useHandling(service: EquipmentService) {
  const { query, goBack } = usePage(deviceWork)
  const { id, deviceId } = query.qurey

  /** Older links name only the order's id. Once it is done, the device does not list it any more. */
  let orderNo = query.qurey.repairOrderNo
  async function findOrderNo() {
    const device = deviceId && (await service.getDevice({ deviceId })).data
    return device ? findOrder(device, '3', id)?.repairOrderNo : undefined
  }
  const order = useReply<RepairRecord | null>(async () => {
    orderNo ||= await findOrderNo()
    return orderNo ? (await service.getRepair({ repairOrderNo: orderNo })).data?.[0] : null
  }, null)
  // What was typed stays in sight when it cannot come anew.
  Object.assign(order, { holdsWork: true })
  void order.ask()
  const isDone = () => String(order.data?.status) === '2'
  /** A colleague may have been faster. */
  const isOpen = computed(() => !!order.data && !isDone())

  const form = reactive(newHandling())
  const { isTouched, rest } = touchOf(() => form)
  useUnsaved(() => isUploading() || (isOpen.value && isTouched()))

  const picksPeople = ref(false)
  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!leaveField() || !(await settled(() => picksPeople.value))) return
    const fault = firstFailure(handlingRules, form)
    if (fault) return refuse(fault)
    await sendAndLook(
      () => service.editRepair({ id, ...form, timeConsuming: String(form.timeConsuming) }),
      async () => (await order.again()) && isDone(),
    )
    rest()
    await goBack()
  }, [order])

  return { order, isOpen, form, picksPeople, submit, busy }
}
