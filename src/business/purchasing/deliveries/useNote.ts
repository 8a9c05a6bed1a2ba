import { computed } from 'vue'
import { callOnce } from '@/kit/callOnce'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { deepClone, isSameId } from '@/utils/tool'
import { areStored, type QuantitySettings } from '../deliveredQuantity'
import type { PurchasingEdition } from '../edition'
import { deliveryNote } from '../links'
import type { ArrivalLine, PurchaseArrival, ReceiptPlace } from '../records'
import type { ArrivalHead } from '../service'
import { normalPurchase } from '../usePurchaseTypes'

/** Delivery note. `id` is empty until the note is stored. */
interface Note extends PurchaseArrival, Omit<ArrivalHead, 'id' | keyof PurchaseArrival> {
  purchaseArrivalDetailInfoVOS: ArrivalLine[]
}

/** Draft of a delivery note: a stored note, or a new one with a number from the service. */
export function useNote({ service, deliveryLineKey }: PurchasingEdition, quantitySettings: QuantitySettings) {
  const { query } = usePage(deliveryNote)
  const isNew = query.isCreate === 'true'
  const canEdit = ({ status }: Note) => (status || 'newing') === 'newing' && (isNew || query.isEdit !== 'false')

  const empty = (): Note => ({
    id: query.id ?? '',
    arrivalNo: query.arrivalNo ?? '',
    status: 'newing',
    segment3: normalPurchase.code,
    shipDate: query.shipDate || formatDate(),
    receiveAddr: '',
    vendorCode: '',
    storageCode: '',
    purchaseArrivalDetailInfoVOS: [],
  })
  const createNote = callOnce(async (): Promise<Note> => {
    const [numberReply, supplierReply] = await Promise.all([service.getAsnCode(), service.whetherVendorUser()])
    // Other fields, such as `id`, belong to the supplier, not to the note.
    const { vendorCode, vendorName, storageCode, storageName } = supplierReply.data ?? {}
    return { ...empty(), arrivalNo: query.arrivalNo || numberReply.data, vendorCode, vendorName, storageCode, storageName }
  })
  async function load(arrivalNo: string): Promise<Note | null> {
    const lineQuery = { arrivalNo, currentPage: 1, pageSize: 1000 }
    const [{ data }, linesReply] = await Promise.all([
      service.getDelivery(arrivalNo),
      service.getDeliveryLines(lineQuery),
      quantitySettings.prepare?.(),
    ])
    // The response may lack the id and the number of the note.
    const identity = { id: data?.id || form.id, arrivalNo }
    return data && { ...empty(), ...data, ...identity, purchaseArrivalDetailInfoVOS: linesReply.data?.list ?? [] }
  }
  /** Proposes the remaining quantity for a line without a delivered quantity, unless the user has cleared the field. */
  function withProposal(line: ArrivalLine): ArrivalLine {
    const { field } = quantitySettings
    const formLine = { ...deepClone(line), row_id: deliveryLineKey(line) }
    // An empty text means that the user has cleared the field: without a remaining quantity, it contains 0.
    const isCleared = lines.value.some(formerLine => isSameId(formerLine.row_id, formLine.row_id) && formerLine[field] === '')
    if (decimal(line[field]).eq(0)) formLine[field] = isCleared ? '' : storedNumber(line.syQty)
    quantitySettings.updateFigures?.(formLine)
    return formLine
  }

  const {
    stored: note,
    draft: form,
    ...draft
  } = useDraft<Note, Note>(
    (): Promise<Note | null> => (isNew && !form.id ? createNote() : load(form.arrivalNo)),
    storedNote => ({ ...storedNote, purchaseArrivalDetailInfoVOS: storedNote.purchaseArrivalDetailInfoVOS.map(withProposal) }),
    {
      start: empty(),
      phaseOf: canEdit,
      closedMessage: '送货单状态已变化，不能再修改',
      onLoaded({ purchaseArrivalDetailInfoVOS: storedLines }) {
        takeFirstPlace()
        if (isEditable.value) void quantitySettings.lookUp?.ask({ lines: lines.value, stored: storedLines, fill: draft.fill })
      },
    },
  )
  const lines = computed(() => form.purchaseArrivalDetailInfoVOS)
  const isEditable = computed(() => canEdit(form))

  const places = useReply<ReceiptPlace[]>(async () => (await service.listRcvAddrsByEcId()).data, [], takeFirstPlace)
  function takeFirstPlace() {
    if (isEditable.value) draft.fill(() => (form.receiveAddr ||= places.data[0]?.receiptPlaceCode ?? ''))
  }
  void places.ask()

  return {
    ...draft,
    note,
    form,
    lines,
    places,
    isNew,
    isEditable,
    /** Whether the stored note equals the one on the screen. Proposed quantities are not stored yet. */
    isStored: () => draft.isStored() && areStored(lines.value, note.data?.purchaseArrivalDetailInfoVOS, quantitySettings),
  }
}

export type NoteDraft = ReturnType<typeof useNote>
