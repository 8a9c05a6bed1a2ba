import { computed, reactive, ref } from 'vue'
import { noticeLost, sendAndLook, useBooking } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { untilAnswered, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { deepClone } from '@/utils/tool'
import { headRules } from '../arrivals/useArrival'
import { keepTypedLines } from '../arrivals/keepTyped'
import { deleteAndLook } from '../deleteAndLook'
import { areStored, asArrived, inMainUnits, undeliverable } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { deliveryList, deliveryNote, elsewhere, moreForDelivery } from '../links'
import type { ArrivalLine, PurchaseArrival, ReceiptPlace } from '../records'
import type { ArrivalHead } from '../service'
import { useParts } from '../useParts'
import { normalPurchase, usePurchaseTypes } from '../usePurchaseTypes'

/** A delivery note of a supplier. It gets its lines one order after the other, so it is stored before its first one. */
export function useDelivery(edition: PurchasingEdition, delivered = inMainUnits) {
  const { service } = edition
  const { query, ask, leaveTo } = usePage(deliveryNote)
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()

  /** Empty until it is stored. */
  const id = ref(query.id ?? '')
  const form = reactive<Omit<ArrivalHead, 'id'> & Partial<PurchaseArrival>>({
    arrivalNo: query.arrivalNo ?? '',
    segment3: normalPurchase.code,
    shipDate: query.shipDate || formatDate(),
    receiveAddr: '',
    vendorCode: '',
    storageCode: '',
  })
  const lines = ref<ArrivalLine[]>([])
  let came: ArrivalLine[] = []
  const isNew = query.isCreate === 'true'

  const places = useReply<ReceiptPlace[]>(
    async () => (await service.listRcvAddrsByEcId()).data,
    [],
    () => takeFirstPlace(),
  )
  function takeFirstPlace() {
    if (isEditable.value) form.receiveAddr ||= places.data[0]?.receiptPlaceCode ?? ''
  }
  const number = useReply(
    async () => (await service.getAsnCode()).data,
    '',
    found => (form.arrivalNo ||= found),
  )
  const supplier = useReply(
    async () => (await service.whetherVendorUser()).data,
    {},
    ({ vendorCode = '', storageCode = '' }) => Object.assign(form, { vendorCode, storageCode }),
  )
  const note = useReply<Partial<PurchaseArrival> | null>(
    async () => (await service.getDelivery(form.arrivalNo)).data,
    null,
    found => {
      Object.assign(form, found)
      id.value ||= found.id ?? ''
      storedHead = enteredHead(found)
      takeFirstPlace()
    },
  )
  const listed = useReply(
    async () => {
      await delivered.ready?.()
      const asked = { arrivalNo: form.arrivalNo, currentPage: 1, pageSize: 1000 }
      return (await service.getDeliveryLines(asked)).data?.list ?? []
    },
    [],
    found => {
      // Nobody has said how much is delivered: what is open then.
      const proposed = found.map(line =>
        decimal(line[delivered.field]).eq(0) ? { ...line, [delivered.field]: storedNumber(line.syQty) } : { ...line },
      )
      proposed.forEach(line => delivered.follow?.(line))
      lines.value = keepTypedLines(deepClone(proposed), lines.value, came, edition.deliveryLineKey)
      came = proposed
      if (isEditable.value) void delivered.lookUp?.ask({ lines: lines.value })
    },
  )
  void places.ask()
  const opened = isNew ? [number, supplier] : [note, listed]
  for (const reply of opened) void reply.ask()
  // A new note is asked for its lines once it has some.
  const needed = [...new Set([...opened, listed])]

  const isEditable = computed(() => (isNew || query.isEdit !== 'false') && (form.status ?? 'newing') === 'newing')

  const book = useBooking()
  const head = (): ArrivalHead => {
    const { arrivalNo, receiveAddr, segment3, shipDate, storageCode, vendorCode } = form
    return { arrivalNo, receiveAddr, segment3, shipDate, storageCode, vendorCode, id: id.value || null }
  }
  /** What the user can change of it. */
  const enteredHead = ({ segment3, shipDate, receiveAddr }: Partial<ArrivalHead>) =>
    [segment3, shipDate, receiveAddr].map(text => text || '').join()
  let storedHead = ''
  let storing: Promise<boolean> | undefined
  let isDoubtful = false
  async function create() {
    // A note whose creation nobody answered may be there all the same: its number says so. If not, it is created now.
    const look = () => service.getDelivery(form.arrivalNo, { options: { silent: true } })
    const known = isDoubtful && (await look().then(({ data }) => data, ignoreRefusal))
    if (known && known.id) {
      id.value = known.id
      return !!(await service.updateDeliveryHead(head()))
    }
    const send = () => service.createVendorArrival(head())
    const reply = await book(() => noticeLost(send, () => (isDoubtful = true)))
    if (!reply) return false
    id.value = reply.data.id
    form.arrivalNo = reply.data.arrivalNo
    return true
  }

  async function storeHead() {
    // A new one says where the goods go. Without the list of places it is created all the same.
    if (!id.value && places.state === 'asked') await untilAnswered(places)
    const entered = enteredHead(form)
    const isStored = id.value ? !!(await service.updateDeliveryHead(head())) : await create()
    if (isStored) storedHead = entered
    return isStored
  }

  /** Stores the head of the note. A new one is created once, whoever asks for it first; false: it is not stored. */
  async function store(tell = refuseHead): Promise<boolean> {
    await storing?.catch(ignoreRefusal)
    const fault = firstFailure(headRules, { ...form, cgTypeName: types.nameOf(form.segment3) })
    if (fault) {
      tell(fault)
      return false
    }
    storing = storeHead().finally(() => (storing = undefined))
    return storing
  }

  /** Lines need a note that is there. Nobody waits for it to look at them. */
  async function prepareLines() {
    if (id.value || !isNew || storing) return
    if ((await Promise.all([number, supplier].map(untilAnswered))).every(Boolean) && !id.value && !storing) await store(refuse)
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    if (!id.value && !(await store())) return
    const { arrivalNo, segment3, vendorCode, shipDate } = form
    const chosen = await ask(moreForDelivery, { arrivalNo, segment3, vendorCode, shipDate }, elsewhere(edition, moreForDelivery))
    if (!chosen?.length) return
    const added = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: chosen.map(edition.deliveredLine) }
    // Also when the answer was lost: the note then says whether they are there.
    await service.addDeliveryLines(added).finally(() => (listed.state === 'none' ? listed.ask() : listed.again()))
  }, needed)

  const { run: deleteLine, busy: deleting } = useSubmit(async (line: ArrivalLine) => {
    const key = edition.deliveryLineKey(line)
    const isIt = (entry: ArrivalLine) => edition.deliveryLineKey(entry) === key
    await deleteAndLook(
      () => service.deleteLine(key),
      listed.again,
      () => lines.value.some(isIt),
    )
    lines.value = lines.value.filter(entry => !isIt(entry))
    await listed.again()
  })

  async function storeLines(status: string) {
    const purchaseArrivalDetailInfoVOS = lines.value.map(line => asArrived(line, delivered))
    const { nameOf } = types
    const names = {
      cgTypeName: nameOf(form.segment3),
      receiveAddrName: places.data.find(({ receiptPlaceCode }) => receiptPlaceCode === form.receiveAddr)?.receiptPlaceName,
    }
    await sendAndLook(
      () => service.updateDelivery({ ...form, ...names, purchaseArrivalDetailInfoVOS, status, id: id.value }),
      async () => (await note.ask()) && status !== 'newing' && form.status === status,
    )
  }

  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const faulty = status === 'delivery' && undeliverable(lines.value, delivered)
      if (faulty) return refuseLines(faulty.text, faulty.line.id)
      if (!(await store())) return
      if (!lines.value.length && status !== 'newing') return refuseLines('请添加物料明细')
      if (lines.value.length) await storeLines(status)
      if (status === 'delivery') return leaveTo('操作成功', elsewhere(edition, deliveryList))
      toast('操作成功', { icon: 'success' })
      if (lines.value.length) await listed.again()
    },
    needed,
    [types.types, places, ...(delivered.lookUp ? [delivered.lookUp] : [])],
  )

  const { run: nullify, busy: leaving } = useSubmit(async () => {
    if (!(await askUser('作废后不能恢复，确定作废该送货单吗？'))) return
    await sendAndLook(
      () => service.nullify(id.value),
      async () => (await service.getDelivery(form.arrivalNo)).data?.status === 'nullify',
    )
    await leaveTo('操作成功', elsewhere(edition, deliveryList))
  }, needed)

  /** Whether the service has the note as it is shown. What is only proposed, it does not know yet. */
  const isStored = () => storedHead === enteredHead(form) && areStored(lines.value, listed.data, delivered)

  const isSent = computed(() => saving.value || leaving.value)
  const busy = computed(() => isSent.value || adding.value || deleting.value)
  return {
    part,
    id,
    form,
    lines,
    types,
    places,
    /** What the page cannot be shown without. */
    note: isNew ? number : note,
    listed,
    delivered,
    isEditable,
    isStored,
    isSent,
    busy,
    prepareLines,
    addLines,
    deleteLine,
    save,
    nullify,
  }
}

export type DeliveryWork = ReturnType<typeof useDelivery>
