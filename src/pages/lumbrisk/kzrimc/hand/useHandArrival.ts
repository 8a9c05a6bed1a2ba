import { computed, ref, watch } from 'vue'
import { materialChoice } from '@/business/purchasing/links'
import { sentLines, withRowIds } from '@/business/purchasing/materials/lines'
import { emptyArrival, useMaterialArrival } from '@/business/purchasing/materials/useMaterialArrival'
import { usePurchaseTypes } from '@/business/purchasing/usePurchaseTypes'
import { showLine } from '@/components/lists/showLine'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { failures } from '@/utils/rules'
import { addLines, deepClone } from '@/utils/tool'
import { service, type Currency } from '../service'
import { usePrices } from '../usePrices'
import { byHand, costFaults, handLine, headRules, lineFaults, priced } from './handLine'
import type { HandArrival, HandLine } from './records'

/** A new arrival, or one that is found by its id or by its number. */
async function loadArrival(id: string, arrivalNo?: string): Promise<HandArrival | null> {
  if (!id && !arrivalNo) return { ...emptyArrival(), arrivalDate: formatDate(), arrivalCostsList: [] }
  const asked = { pageNo: 1, pageSize: 1, searchKey: '', arrivalNo }
  const known = id || (await service.getArrivals(asked)).data?.list?.[0]?.id
  const { data } = known ? await service.getPurchaseArrivalDetail(known) : { data: null }
  return data && withRowIds<HandArrival>(data)
}

/** Goods that arrive without an order: their materials are chosen, and cost what the supplier asks for them on that day. */
export function useHandArrival() {
  const { query, ask, leaveWith } = usePage<Partial<HandArrival> & { isEdit?: unknown }>()
  const types = usePurchaseTypes(service)

  const form = ref<HandArrival>()
  const lines = computed(() => (form.value?.purchaseArrivalDetailInfoVOS ?? []) as HandLine[])
  const currency = ref<Currency>()
  const prices = usePrices(
    () => lines.value.filter(({ id }) => !id),
    (line, price) => priced(line, price, currency.value!),
  )
  const arrival = useReply<HandArrival | null, string>(
    async id => {
      currency.value ??= await service.getBaseCurrencyInfo()
      return loadArrival(id, query.arrivalNo)
    },
    null,
    loaded => (form.value = deepClone(loaded)),
  )
  void arrival.ask(query.id ?? '')
  const isEditable = computed(() => form.value?.status === 'newing' && String(query.isEdit) !== 'false')
  watch(
    () => isEditable.value && [form.value!.vendorCode, form.value!.shipDate].join(),
    () => isEditable.value && prices.turnTo({ vendorCode: form.value!.vendorCode ?? '', orderDate: form.value!.shipDate ?? '' }),
  )

  const units = useReply<{ unitCode: string }[]>(async () => (await service.getUnitList()).data, [])
  void units.ask()
  const { run: chooseMaterials, busy: choosing } = useSubmit(async () => {
    const chosen = await ask(materialChoice, { chosen: lines.value.map(({ itemCode }) => itemCode) })
    if (!chosen?.length) return
    await untilAnswered(units)
    const before = lines.value.length
    const codes = units.data.map(({ unitCode }) => unitCode)
    const added = chosen.map(material => handLine(material, codes, form.value!.arrivalNo))
    addLines(lines.value, added, ({ itemCode }) => itemCode)
    lines.value.slice(before).forEach(prices.priceOne)
    void showLine(lines.value[before]?.row_id)
  })

  const { store, deleteLine, deleting, nullify, leaving } = useMaterialArrival({ service }, form)
  const delivered = byHand(() => currency.value!)
  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const { arrivalNo, arrivalCostsList } = form.value!
      const missing = failures(headRules, form.value!)
      if (missing.length) return refuse(missing.join(','), { duration: 2500 })
      if (!lines.value.length) return refuse('到货明细不能为空！')
      const faults = [...lineFaults(lines.value), ...costFaults(arrivalCostsList ?? [])]
      if (faults.length) {
        void showLine(lines.value.find(line => lineFaults([line]).length)?.row_id)
        return refuse(faults.join(','), { duration: 4000 })
      }
      const reply = await store(arrivalNo ? service.updateHandArrivalAndDetail : service.createSourcePurchaseArrival, {
        ...form.value,
        status,
        purchaseArrivalDetailInfoVOS: sentLines(lines.value, delivered),
      })
      if (reply) await leaveWith(reply.msg || '操作成功', { delay: 800 })
    },
    [arrival, prices.lists],
  )
  const isSent = computed(() => saving.value || leaving.value)
  return {
    arrival,
    form,
    lines,
    types,
    delivered,
    isEditable,
    isSent,
    busy: computed(() => isSent.value || choosing.value || deleting.value),
    addLines: chooseMaterials,
    deleteLine,
    save,
    nullify,
  }
}

export type HandWork = ReturnType<typeof useHandArrival>
