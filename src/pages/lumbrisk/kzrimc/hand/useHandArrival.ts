/*
 * Holds the state and actions of a page where goods delivered without an order are entered, or
 * corrected once they are stored. The arrival is loaded into a draft, whose lines are then priced,
 * changed and saved. Another supplier or ship date turns the prices to them, while a changed unit
 * or factor prices one line anew and brings its figures in step. The currency must be there before
 * a line can be priced or rounded, so loading fetches it first.
 */
import { computed, ref, watch } from 'vue'
import { useArrivalDraft } from '@/business/purchasing/arrivals/useArrivalDraft'
import { materialChoice } from '@/business/purchasing/links'
import { sentLines, withRowIds } from '@/business/purchasing/materials/lines'
import { emptyArrival, useMaterialArrival } from '@/business/purchasing/materials/useMaterialArrival'
import type { Quantity } from '@/business/purchasing/records'
import { usePurchaseTypes } from '@/business/purchasing/usePurchaseTypes'
import { showLine } from '@/components/lists/showLine'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import { failures } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { service, type Currency } from '../service'
import { usePrices } from '../usePrices'
import { byHand, follow, handLine, headRules, lineFaults, priced } from './handLine'
import type { HandArrival, HandLine } from './records'

/** A new arrival, or one that is found by its id or by its number. */
async function loadArrival(shown: HandLine[], id: string, arrivalNo?: string): Promise<HandArrival | null> {
  if (!id && !arrivalNo) return { ...emptyArrival(), arrivalDate: formatDate(), arrivalCostsList: [] }
  const asked = { pageNo: 1, pageSize: 1, searchKey: '', arrivalNo }
  // An id wins over a number, which is first looked up for the id of the first arrival in the
  // reply. Where that finds nothing the result is null, not an empty arrival.
  const known = id || (await service.getArrivals(asked)).data?.list?.[0]?.id
  const { data } = known ? await service.getPurchaseArrivalDetail(known) : { data: null }
  return data && withRowIds<HandArrival>(data, shown)
}

/**
 * Goods that arrive without an order: their materials are chosen, and cost what the supplier asks for them on that day. `moreFaults`:
 * what is wrong with all else that the page enters.
 */
export function useHandArrival(moreFaults: (arrival: HandArrival) => string[] = () => []) {
  const { query, ask, leaveWith } = usePage<Partial<HandArrival> & { isEdit?: unknown }>()
  const types = usePurchaseTypes(service)

  const currency = ref<Currency>()
  const delivered = byHand(() => currency.value!)
  async function load(): Promise<HandArrival | null> {
    currency.value ??= await service.getBaseCurrencyInfo()
    // `lines` is declared further down. The first call gets here only after waiting for the
    // currency, when `lines` exists; read before that wait, it could throw.
    return loadArrival(lines.value, query.id ?? '', query.arrivalNo)
  }
  const draft = useArrivalDraft(service, load, { isEdit: query.isEdit, delivered })
  const { arrival, form, isEditable } = draft
  const lines = computed(() => draft.lines.value as HandLine[])
  /**
   * What is stored keeps its price. Once it comes in another unit, a main unit costs what it did, and what the supplier's list says
   * only where that is not known.
   */
  const repriced = new Map<HandLine, Quantity>()
  // New lines take part at once, stored ones only after `repriceLine` has noted them. With 5 noted
  // and a factor of 12 a box costs 60, whatever the list says; with 0 noted and 4 on the list it
  // costs 48.
  const prices = usePrices(
    () => lines.value.filter(line => !line.id || repriced.has(line)),
    (line, price) => priced(line, decimal(repriced.get(line)).gt(0) ? repriced.get(line) : price, currency.value!),
  )
  // Joined into one string, the two values set this off when either differs, not when the same
  // ones are set again. A page that becomes read-only gives false, and nothing is priced.
  watch(
    () => isEditable.value && [form.vendorCode, form.shipDate].join(),
    () => isEditable.value && prices.turnTo({ vendorCode: form.vendorCode ?? '', orderDate: form.shipDate ?? '' }),
  )

  /** For a line whose unit or factor has changed. */
  function repriceLine(line: HandLine, before: Quantity) {
    // Only the first price is kept, so a second change of unit still starts from it. It is noted
    // before `priceOne`, since the callback given to `usePrices` looks it up.
    if (line.id && !repriced.has(line)) repriced.set(line, before)
    prices.priceOne(line)
    follow(line, currency.value!)
  }

  const units = useReply<{ unitCode: string }[]>(async () => (await service.getUnitList()).data, [])
  void units.ask()
  const { run: chooseMaterials, busy: choosing } = useSubmit(async () => {
    const chosen = await ask(materialChoice, { chosen: lines.value.map(({ itemCode }) => itemCode) })
    if (!chosen?.length) return
    await untilAnswered(units)
    // Taken before anything is added, because the lines from this index on are the new ones to
    // price. If none was added, there is no row_id to show.
    const before = lines.value.length
    const codes = units.data.map(({ unitCode }) => unitCode)
    const added = chosen.map(material => handLine(material, codes, form.arrivalNo))
    addLines(lines.value, added, ({ itemCode }) => itemCode)
    lines.value.slice(before).forEach(prices.priceOne)
    void showLine(lines.value[before]?.row_id)
  })

  const { refuseHead, refuseLines, store, deleting, leaving, ...work } = useMaterialArrival(
    { service },
    draft,
    delivered,
    service.updateHandArrivalAndDetail,
  )
  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const { arrivalNo, purchaseType } = form
      const missing = failures(headRules, form)
      if (missing.length) return refuseHead(missing.join(','))
      if (!lines.value.length) return refuseLines('到货明细不能为空！')
      // The faults of all lines are told together, with the first faulty line pointed out. If only
      // `moreFaults` found something, the head is refused instead.
      const faults = [...lineFaults(lines.value), ...moreFaults(form)]
      const faulty = lines.value.find(line => lineFaults([line]).length)
      if (faults.length) return faulty ? refuseLines(faults.join(','), faulty.row_id, 4000) : refuseHead(faults.join(','))
      const typeName = types.nameOf(purchaseType)
      const told = await store(arrivalNo ? service.updateHandArrivalAndDetail : service.createSourcePurchaseArrival, {
        ...form,
        // A new one has it in the first field, a stored one in the other.
        purchaseTypeName: typeName,
        cgTypeName: typeName,
        status,
        purchaseArrivalDetailInfoVOS: sentLines(lines.value, delivered),
      })
      // On undefined the page is not left. An empty text does count as an answer, and gets the
      // default words.
      if (told !== undefined) await leaveWith(told || '操作成功', { delay: 800 })
    },
    [arrival, prices.due],
    [types.types],
  )
  const isSent = computed(() => saving.value || leaving.value)
  return {
    ...work,
    arrival,
    form,
    lines,
    types,
    delivered,
    isEditable,
    isSent,
    busy: computed(() => isSent.value || choosing.value || deleting.value),
    addLines: chooseMaterials,
    repriceLine,
    save,
  }
}

export type HandWork = ReturnType<typeof useHandArrival>
