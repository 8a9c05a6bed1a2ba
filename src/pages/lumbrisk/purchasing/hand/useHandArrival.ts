/*
 * Holds the state behind the form of a manual arrival: the draft, its prices, the choice of
 * materials and saving. The base currency is loaded before the arrival, because quantity settings
 * and prices read it through getters that expect it to be set. Lines without an id follow the
 * price list, and a change of supplier or delivery date asks for that list again. Saving checks
 * the head, then the lines, and only then sends the arrival.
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
import { waitOrRetry, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { decimal } from '@/utils/decimal'
import { failures } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { service, type Currency } from '../service'
import { usePrices } from '../usePrices'
import { manualDelivery, updateFigures, handLine, headRules, lineFaults, applyPrice } from './handLine'
import type { HandArrival, HandLine } from './records'

/** Returns a new arrival, or loads a stored one by its id or its number. */
async function loadArrival(currentLines: HandLine[], id: string, arrivalNo?: string): Promise<HandArrival | null> {
  if (!id && !arrivalNo) return { ...emptyArrival(), arrivalDate: formatDate(), arrivalCostsList: [] }
  // A number alone is resolved through the list: a search for one entry gives the id that the
  // detail request needs. If nothing is found, the result is null, not a new arrival.
  const listQuery = { pageNo: 1, pageSize: 1, searchKey: '', arrivalNo }
  const storedId = id || (await service.getArrivals(listQuery)).data?.list?.[0]?.id
  const { data } = storedId ? await service.getPurchaseArrivalDetail(storedId) : { data: null }
  return data && withRowIds<HandArrival>(data, currentLines)
}

/**
 * State of a manual arrival. New lines have the prices that the supplier's list names for the delivery date. `moreFaults`:
 * returns the faults in further fields of the page.
 */
export function useHandArrival(moreFaults: (arrival: HandArrival) => string[] = () => []) {
  const { query, ask, toastAndGoBack } = usePage<Partial<HandArrival> & { isEdit?: unknown }>()
  const types = usePurchaseTypes(service)

  const currency = ref<Currency>()
  const quantitySettings = manualDelivery(() => currency.value!)
  async function load(): Promise<HandArrival | null> {
    // Only the first load asks for the currency; reloads reuse it. On that first load the await
    // also delays the read of `lines`, a constant declared further down, until this function has
    // finished setting up.
    currency.value ??= await service.getBaseCurrencyInfo()
    return loadArrival(lines.value, query.id ?? '', query.arrivalNo)
  }
  const draft = useArrivalDraft(service, load, { isEdit: query.isEdit, quantitySettings })
  const { arrival, form, isEditable } = draft
  const lines = computed(() => draft.lines.value as HandLine[])
  /**
   * Stored lines whose unit or coefficient has changed, with their previous price per main unit. That price is kept; only if it
   * is 0, the price list applies. All other stored lines keep their price.
   */
  const previousPrices = new Map<HandLine, Quantity>()
  // A previous price above 0 wins over the list: with 4.8 before and 5.62 in the list, 4.8 is
  // applied; with 0 before, 5.62 is.
  const prices = usePrices(
    () => lines.value.filter(line => !line.id || previousPrices.has(line)),
    (line, price) =>
      applyPrice(line, decimal(previousPrices.get(line)).gt(0) ? previousPrices.get(line) : price, currency.value!),
  )
  // Joined into one string, the two fields trigger a request only when their values differ. A new
  // array would count as a change on each evaluation. While the arrival is not editable, the
  // source is false and nothing is loaded.
  watch(
    () => isEditable.value && [form.vendorCode, form.shipDate].join(),
    () => isEditable.value && prices.loadFor({ vendorCode: form.vendorCode ?? '', orderDate: form.shipDate ?? '' }),
  )

  /** Updates a line after its unit or coefficient has changed. `previousPrice`: price per main unit before the change. */
  function repriceLine(line: HandLine, previousPrice: Quantity) {
    // Only the first previous price is recorded, so several changes of the unit in a row still
    // start from the stored price. This comes before pricing, because both callbacks of `prices`
    // read the map.
    if (line.id && !previousPrices.has(line)) previousPrices.set(line, previousPrice)
    prices.priceOne(line)
    updateFigures(line, currency.value!)
  }

  const units = useReply<{ unitCode: string }[]>(async () => (await service.getUnitList()).data, [])
  // Asked early without waiting; `chooseMaterials` waits for the reply before it builds lines from
  // the unit codes.
  void units.ask()
  const { run: chooseMaterials, busy: isChoosing } = useSubmit(async () => {
    const selectedMaterials = await ask(materialChoice, { chosen: lines.value.map(({ itemCode }) => itemCode) })
    if (!selectedMaterials?.length) return
    await waitOrRetry(units)
    // The count before adding marks where the new lines begin. With 3 lines before and 2 added,
    // `slice(3)` prices the last two and the fourth is shown. If none was added, the row id is
    // undefined.
    const previousCount = lines.value.length
    const codes = units.data.map(({ unitCode }) => unitCode)
    const newLines = selectedMaterials.map(material => handLine(material, codes, form.arrivalNo))
    addLines(lines.value, newLines, ({ itemCode }) => itemCode)
    lines.value.slice(previousCount).forEach(prices.priceOne)
    void showLine(lines.value[previousCount]?.row_id)
  })

  const { refuseHead, refuseLines, store, isDeleting, isEnding, ...work } = useMaterialArrival(
    { service },
    draft,
    quantitySettings,
    service.updateHandArrivalAndDetail,
  )
  const { run: save, busy: isSaving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      // The order of the checks decides which message appears: faults of the head stop the save
      // before the lines are looked at.
      const { arrivalNo, purchaseType } = form
      const headFaults = failures(headRules, form)
      if (headFaults.length) return refuseHead(headFaults.join(','))
      if (!lines.value.length) return refuseLines('到货明细不能为空！')
      const faults = [...lineFaults(lines.value), ...moreFaults(form)]
      // The collected texts do not tell which line they belong to, so the lines are checked again
      // one by one. If only `moreFaults` has found something, no line is faulty and the message
      // goes to the head.
      const faulty = lines.value.find(line => lineFaults([line]).length)
      if (faults.length) return faulty ? refuseLines(faults.join(','), faulty.row_id, 4000) : refuseHead(faults.join(','))
      const typeName = types.nameOf(purchaseType)
      const message = await store(arrivalNo ? service.updateHandArrivalAndDetail : service.createSourcePurchaseArrival, {
        ...form,
        // New arrivals have the name in the first field, stored ones in the second.
        purchaseTypeName: typeName,
        cgTypeName: typeName,
        status,
        purchaseArrivalDetailInfoVOS: sentLines(lines.value, quantitySettings),
      })
      // Only `undefined` keeps the user on the page. An empty message still counts as success and
      // is replaced by the default text.
      if (message !== undefined) await toastAndGoBack(message || '操作成功', { delay: 800 })
    },
    [arrival, prices.neededPrices],
    [types.types],
  )
  const isSending = computed(() => isSaving.value || isEnding.value)
  return {
    ...work,
    arrival,
    form,
    lines,
    types,
    quantitySettings,
    isEditable,
    isSending,
    busy: computed(() => isSending.value || isChoosing.value || isDeleting.value),
    addLines: chooseMaterials,
    repriceLine,
    save,
  }
}

export type HandWork = ReturnType<typeof useHandArrival>
