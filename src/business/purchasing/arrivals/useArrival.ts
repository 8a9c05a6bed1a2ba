import { computed } from 'vue'
import { useParts } from '@/components/useParts'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { firstFailure, type Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { asArrived, asCounted, inMainUnits, undeliverable, type Delivered } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { arrivalDetail, elsewhere, moreForArrival } from '../links'
import { countedFault, someDelivered } from '../quantities'
import type { ArrivalLine, PurchaseArrival } from '../records'
import { normalPurchase, usePurchaseTypes } from '../usePurchaseTypes'
import { useArrivalDraft } from './useArrivalDraft'
import { useDeleteLine } from './useDeleteLine'
import { useNullify } from './useNullify'

/** What the head of an arrival has to say. Its number comes from the service, so nobody ever misses it. */
export const headRules: Rule<{ arrivalNo?: string; cgTypeName?: string; shipDate?: string }>[] = [
  [({ arrivalNo, cgTypeName }) => isNull(arrivalNo) || isNull(cgTypeName), '请选择采购类型'],
  [({ shipDate }) => isNull(shipDate), '请选择送货日期'],
]

type Head = PurchaseArrival & { cgTypeName?: string }
/** What an arrival has to keep to before it is stored in a state, and how its lines are sent once they are counted. */
export interface ArrivalWays {
  headFault: (head: Head) => string | undefined
  lineFault: (lines: ArrivalLine[], status: string) => { line: ArrivalLine; text: string } | undefined
  counted: (line: ArrivalLine) => ArrivalLine
}
export const classicWays = ({ isUncounted }: PurchasingEdition, delivered: Delivered): ArrivalWays => ({
  headFault: head => firstFailure(headRules, head),
  lineFault(lines, status) {
    if (status === 'confirmed') return countedFault(lines, line => line[delivered.field], isUncounted)
    return undeliverable(lines, delivered, [...(delivered.keptRules ?? []), ...(status === 'delivery' ? [someDelivered] : [])])
  },
  counted: line => asCounted(line, delivered),
})

/** An arrival as it is changed, delivered, counted and given up. */
export function useArrival(edition: PurchasingEdition, delivered = inMainUnits, ways = classicWays(edition, delivered)) {
  const { service } = edition
  const { headFault, lineFault, counted } = ways
  const { query, ask, leaveWith } = usePage(arrivalDetail)
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()

  async function load() {
    await delivered.ready?.()
    const { data } = await service.getPurchaseArrivalDetail(query.id)
    return data && { purchaseType: normalPurchase.code, shipDate: formatDate(), ...data }
  }
  const draft = useArrivalDraft<PurchaseArrival>(service, load, {
    isEdit: query.isEdit,
    delivered,
    taken({ purchaseArrivalDetailInfoVOS: stored }) {
      // A read arrival stays as it is stored.
      if (isEditable.value || isCounting.value)
        void delivered.lookUp?.ask({ lines: lines.value, stored, vendorCode: form.vendorCode, fill })
    },
  })
  const { arrival, form, fill, lines, isEditable, isCounting } = draft

  const { run: addLines, busy: adding } = useSubmit(async () => {
    const { arrivalNo, purchaseType, vendorCode, shipDate = '' } = form
    const given = { arrivalNo, segment3: purchaseType, vendorCode }
    const chosen = await ask(moreForArrival, given, elsewhere(edition, moreForArrival))
    if (!chosen?.length) return
    const added = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: chosen.map(edition.addedLine) }
    // Also when the answer was lost: the arrival then says whether they are there.
    await service
      .createByPurchaseArrivalOrder(added)
      .then(({ msg }) => toast(msg || '添加成功', { icon: 'success' }))
      .finally(arrival.again)
  })

  const { run: deleteLine, busy: deleting } = useDeleteLine(service, draft)

  function send(status: string, sent: ArrivalLine[], storesGoods: boolean) {
    const body = { ...form, cgTypeName: types.nameOf(form.purchaseType), purchaseArrivalDetailInfoVOS: sent, status }
    return draft.send(() => service.updateArrivalAndDetail(body), status, storesGoods)
  }

  const lookUps = delivered.lookUp ? [delivered.lookUp] : []
  const leave = () => leaveWith('操作成功', { delay: 800 })
  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const fault = headFault({ ...form, cgTypeName: types.nameOf(form.purchaseType) })
      if (fault) return refuseHead(fault)
      if (!lines.value.length) return refuseLines('明细不允许为空！')
      const faulty = lineFault(lines.value, status)
      if (faulty) return refuseLines(faulty.text, faulty.line.id)
      const sent = lines.value.map(line => asArrived(line, delivered))
      await send(status, sent, status === 'delivery')
      await leave()
    },
    [arrival],
    [types.types, ...lookUps],
  )

  /** Ends the counting. `goOn`: what follows in an edition that stays on the page. */
  const { run: confirm, busy: confirming } = useSubmit(
    async (storesGoods: boolean = true, goOn: () => Promise<unknown> = leave) => {
      const faulty = lineFault(lines.value, 'confirmed')
      if (faulty) return refuseLines(faulty.text, faulty.line.id)
      await send('confirmed', lines.value.map(counted), storesGoods)
      await goOn()
    },
    [arrival],
    lookUps,
  )

  const { run: nullify, busy: leaving } = useNullify(edition, draft)

  /** What is typed while the form is under way would be lost. */
  const isSent = computed(() => saving.value || confirming.value || leaving.value)
  const busy = computed(() => isSent.value || adding.value || deleting.value)
  return {
    part,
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
    nullify,
  }
}

/** What the page of an arrival needs, however it was made. */
export type ArrivalWork = ReturnType<typeof useArrival>
