import { computed, ref } from 'vue'
import { showLine } from '@/components/lists/showLine'
import { noticeLost } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { asArrived, inMainUnits, undeliverable } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { arrivalDetail, arrivalList, elsewhere, moreForArrival } from '../links'
import { countedFault } from '../quantities'
import type { ArrivalLine, PurchaseArrival } from '../records'
import { normalPurchase, usePurchaseTypes } from '../usePurchaseTypes'
import { keepTyped } from './keepTyped'

/** What the head of an arrival has to say. Its number comes from the service, so nobody ever misses it. */
export const headRules: Rule<{ arrivalNo?: string; cgTypeName?: string; shipDate?: string }>[] = [
  [({ arrivalNo, cgTypeName }) => isNull(arrivalNo) || isNull(cgTypeName), '请选择采购类型'],
  [({ shipDate }) => isNull(shipDate), '请选择送货日期'],
]

/** An arrival as it is changed, delivered, counted and given up. */
export function useArrival(edition: PurchasingEdition, delivered = inMainUnits) {
  const { service } = edition
  const { query, ask, leaveTo, leaveWith } = usePage(arrivalDetail)
  const types = usePurchaseTypes(service)

  const form = ref<PurchaseArrival>()
  const arrival = useReply<PurchaseArrival | null, string>(
    async id => (await service.getPurchaseArrivalDetail(id)).data,
    null,
    loaded => {
      const defaults = { purchaseType: normalPurchase.code, shipDate: formatDate(), purchaseArrivalDetailInfoVOS: [] }
      form.value = keepTyped({ ...defaults, ...loaded }, form.value, delivered.field)
    },
  )
  void arrival.ask(query.id)
  const lines = computed(() => form.value?.purchaseArrivalDetailInfoVOS ?? [])
  const isEditable = computed(() => form.value?.status === 'newing' && query.isEdit !== 'false')
  /** What was delivered is counted now. */
  const isCounting = computed(() => form.value?.status === 'delivery' && form.value.arrivalConfirm === 'Y')

  const { run: addLines, busy: adding } = useSubmit(async () => {
    const { arrivalNo, purchaseType, vendorCode, shipDate = '' } = form.value!
    const given = { arrivalNo, segment3: purchaseType, vendorCode }
    const chosen = await ask(moreForArrival, given, elsewhere(edition, moreForArrival))
    if (!chosen?.length) return
    const added = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: chosen.map(edition.addedLine) }
    // Also when the answer was lost: the arrival then says whether they are there.
    await service.createByPurchaseArrivalOrder(added).finally(arrival.again)
  })

  const { run: deleteLine, busy: deleting } = useSubmit(async (line: ArrivalLine) => {
    const { msg } = await service.deleteLine(line.id)
    toast(msg || '操作成功', { icon: 'success' })
    form.value!.purchaseArrivalDetailInfoVOS = lines.value.filter(({ id }) => id !== line.id)
  })

  function refuseLine({ line, text }: { line: ArrivalLine; text: string }) {
    void showLine(line.id)
    refuse(text, { duration: 2500 })
  }

  /** Nobody knows whether a call took effect whose answer was lost. The arrival itself does. */
  const isNow = async (status: string) => status !== 'newing' && (await arrival.again()) && form.value?.status === status

  async function send(status: string, sent: ArrivalLine[], storesGoods: boolean) {
    const { purchaseType, arrivalNo } = form.value!
    const body = { ...form.value, cgTypeName: types.nameOf(purchaseType), purchaseArrivalDetailInfoVOS: sent, status }
    let isLost = false
    try {
      await noticeLost(
        () => service.updateArrivalAndDetail(body),
        () => (isLost = true),
      )
    } catch (error) {
      if (!isLost || !(await isNow(status))) throw error
    }
    if (storesGoods) void service.autoStockInByWeb(arrivalNo)
  }

  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const { arrivalNo, shipDate, purchaseType } = form.value!
      const fault = firstFailure(headRules, { arrivalNo, shipDate, cgTypeName: types.nameOf(purchaseType) })
      if (fault) return refuse(fault)
      if (!lines.value.length) return refuse('明细不允许为空！')
      const faulty = status === 'delivery' && undeliverable(lines.value, delivered)
      if (faulty) return refuseLine(faulty)
      const sent = lines.value.map(line => asArrived(line, delivered))
      await send(status, sent, status === 'delivery')
      await leaveWith('操作成功', { delay: 800 })
    },
    [arrival],
    [types.types],
  )

  /** Ends the counting. Says whether it is done, since some editions go on from here. */
  async function confirmCounted(storesGoods = true) {
    const faulty = countedFault(lines.value, line => line[delivered.field])
    if (faulty) refuseLine(faulty)
    else await send('confirmed', lines.value, storesGoods)
    return !faulty
  }
  const { run: confirm, busy: confirming } = useSubmit(async () => {
    if (await confirmCounted()) await leaveWith('操作成功', { delay: 800 })
  }, [arrival])

  const { run: nullify, busy: leaving } = useSubmit(async () => {
    if (!(await askUser('作废后不能恢复，确定作废该到货单吗？'))) return
    await service.nullify(form.value!.id)
    await leaveTo('操作成功', elsewhere(edition, arrivalList))
  })

  /** What is typed while the form is under way would be lost. */
  const isSent = computed(() => saving.value || confirming.value || leaving.value)
  const busy = computed(() => isSent.value || adding.value || deleting.value)
  return {
    arrival,
    form,
    lines,
    types,
    delivered,
    isEditable,
    isCounting,
    isSent,
    busy,
    addLines,
    deleteLine,
    save,
    confirm,
    confirmCounted,
    nullify,
  }
}

export type ArrivalWork = ReturnType<typeof useArrival>
