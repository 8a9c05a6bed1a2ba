import { computed, reactive, ref, watch } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { detectLostAnswer, sendAndVerify, useBooking } from '@/kit/booking'
import { hasOpenCalls as isUploading } from '@/kit/notices/loading'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { replyIfNeeded, loadOrReload, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { findDue, orderKinds, subjectOf } from '../detail/orderKinds'
import type { EquipmentEdition } from '../edition'
import { deviceWork } from '../links'
import type { Device, Template } from '../records'
import { isUnusual, missingReading, templateItems } from './items'
import type { ItemsForm, ItemsKind } from './kinds'

/** State of the form for a new or an open check or upkeep. */
export function useWorkByItems(edition: EquipmentEdition, kind: ItemsKind) {
  const { query, goBack, toastAndGoBack, replacePage, onShow } = usePage(deviceWork)
  const { id: deviceId, toCarryId, infoUpkeepId } = query.qurey
  const { service } = edition

  const form = reactive<ItemsForm>({ items: [], files: [], state: '' })
  const { isTouched, markUnchanged, fillSilently } = trackChanges(() => form)
  // Running uploads would be lost too.
  useUnsaved(() => isOpen.value && (isUploading() || isTouched()))

  const isDue = (target: Device) => !!findDue(target, kind.type, toCarryId)
  const wasDue = ref(false)
  const device = useReply<Device>(
    async () => (await service.getDevice({ deviceId })).data,
    { id: deviceId },
    loadedDevice => (wasDue.value ||= isDue(loadedDevice)),
  )
  const isDone = () => wasDue.value && !isDue(device.data)
  /** Whether the answer to a submission was lost. It may have taken effect. */
  const isAnswerLost = ref(false)
  const isOpen = computed(() => isAnswerLost.value || !isDone())
  watch(isOpen, open => open || showError(`该${orderKinds[kind.type].name}单已完成，不能再修改`, { duration: 3000 }), {
    flush: 'sync',
  })
  /** Reloads the device, since a colleague may have finished the order in the meantime. */
  async function isStillDue() {
    await device.reload()
    return isOpen.value
  }
  // The form stays visible if the device cannot be reloaded.
  Object.assign(device, { hasForm: true, reloadAndCompare: isStillDue })
  onShow(() => loadOrReload(device))
  // The query of a check may still contain the plan of an earlier upkeep, which is not sent.
  const planQuery = kind.type === '2' && { infoUpkeepId }
  const template = useReply<Template | null>(
    async () => (await service.getTemplate({ ...planQuery, deviceId, domainId: toCarryId || '', type: kind.type })).data,
    null,
    ({ list }) => fillSilently(() => (form.items = templateItems(list))),
  )
  void template.ask()

  const book = useBooking()
  async function send(): Promise<boolean> {
    const work = () => kind.send({ edition, query: query.qurey, template: template.data!, form })
    if (!toCarryId) return !!(await book(work, subjectOf(query.qurey)))
    // The submission whose answer was lost has taken effect. Without a network this could not be checked at once.
    if (isAnswerLost.value && isDone()) return true
    await sendAndVerify(
      () => detectLostAnswer(work, () => (isAnswerLost.value = true)),
      async () => (await device.reload()) && isDone(),
    )
    return true
  }

  async function leave() {
    if (kind.leadsToRepair && form.items.some(isUnusual)) {
      const repair = { qurey: { ...query.qurey, type: '3' } }
      return (await replacePage(edition.workPage ?? deviceWork.address, repair)) || goBack()
    }
    const text = kind.savedMessage(edition)
    return text ? toastAndGoBack(text, { delay: 800 }) : goBack()
  }

  const { run: submit, busy } = useSubmit(async () => {
    // Uploads that are still running belong to the request.
    if (!(await waitForLookups())) return
    const missingItem = missingReading(form.items)
    if (missingItem) {
      const itemIndex = form.items.indexOf(missingItem)
      void showLine(`item-${itemIndex}`)
      return showError(`序号${missingItem.indexNo ?? itemIndex + 1}请输入定量内容`)
    }
    if (!(await send())) return
    markUnchanged()
    await leave()
  }, [replyIfNeeded(() => !!toCarryId, device), template])

  return { device, template, isOpen, form, states: kind.statesFor(edition, query.qurey), submit, busy }
}
