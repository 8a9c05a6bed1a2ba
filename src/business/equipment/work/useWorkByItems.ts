import { computed, reactive, ref, watch } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { noticeLost, sendAndLook, useBooking } from '@/kit/booking'
import { isWaiting as isUploading } from '@/kit/notices/loading'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { neededIf, renew, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { findDue, orderKinds, subjectOf } from '../detail/orderKinds'
import type { EquipmentEdition } from '../edition'
import { deviceWork } from '../links'
import type { Device, Template } from '../records'
import { isUnusual, missingReading, templateItems } from './items'
import type { ItemsForm, ItemsKind } from './kinds'

/** A check or an upkeep of a device: a new one, or one that was waiting. */
export function useWorkByItems(edition: EquipmentEdition, kind: ItemsKind) {
  const { query, goBack, leaveWith, replacePage, onShow } = usePage(deviceWork)
  const { id: deviceId, toCarryId, infoUpkeepId } = query.qurey
  const { service } = edition

  const form = reactive<ItemsForm>({ items: [], files: [], state: '' })
  const { isTouched, rest, fill } = touchOf(() => form)
  // What is being uploaded would be lost too.
  useUnsaved(() => isOpen.value && (isUploading() || isTouched()))

  const isDue = (of: Device) => !!findDue(of, kind.type, toCarryId)
  const wasDue = ref(false)
  const device = useReply<Device>(
    async () => (await service.getDevice({ deviceId })).data,
    { id: deviceId },
    found => (wasDue.value ||= isDue(found)),
  )
  const isDone = () => wasDue.value && !isDue(device.data)
  /** The answer of a call that may have done it. */
  const isLost = ref(false)
  const isOpen = computed(() => isLost.value || !isDone())
  watch(isOpen, open => open || refuse(`该${orderKinds[kind.type].name}单已完成，不能再修改`, { duration: 3000 }), {
    flush: 'sync',
  })
  /** A colleague may have been faster. */
  async function isStillDue() {
    await device.again()
    return isOpen.value
  }
  // What was typed stays in sight when it cannot come anew.
  Object.assign(device, { holdsWork: true, confirmSeen: isStillDue })
  onShow(() => renew(device))
  // The plan of an upkeep that was begun before goes along with a check too.
  const byPlan = kind.type === '2' && { infoUpkeepId }
  const template = useReply<Template | null>(
    async () => (await service.getTemplate({ ...byPlan, deviceId, domainId: toCarryId || '', type: kind.type })).data,
    null,
    ({ list }) => fill(() => (form.items = templateItems(list))),
  )
  void template.ask()

  const book = useBooking()
  async function send(): Promise<boolean> {
    const work = () => kind.send({ edition, query: query.qurey, template: template.data!, form })
    if (!toCarryId) return !!(await book(work, subjectOf(query.qurey)))
    // Without a network, it could not be looked up at once whether that call had arrived.
    if (isLost.value && isDone()) return true
    await sendAndLook(
      () => noticeLost(work, () => (isLost.value = true)),
      async () => (await device.again()) && isDone(),
    )
    return true
  }

  async function leave() {
    if (kind.leadsToRepair && form.items.some(isUnusual)) {
      const repair = { qurey: { ...query.qurey, type: '3' } }
      return (await replacePage(edition.workPage ?? deviceWork.address, repair)) || goBack()
    }
    const text = kind.saved(edition)
    return text ? leaveWith(text, { delay: 800 }) : goBack()
  }

  const { run: submit, busy } = useSubmit(async () => {
    // A photo that is still on its way belongs to what is sent.
    if (!(await settled())) return
    const missing = missingReading(form.items)
    if (missing) {
      const at = form.items.indexOf(missing)
      void showLine(`item-${at}`)
      return refuse(`序号${missing.indexNo ?? at + 1}请输入定量内容`)
    }
    if (!(await send())) return
    rest()
    await leave()
  }, [neededIf(() => !!toCarryId, device), template])

  return { device, template, isOpen, form, states: kind.statesFor(edition, query.qurey), submit, busy }
}
