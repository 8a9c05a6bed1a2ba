import { computed } from 'vue'
import { begunOnce } from '@/kit/begunOnce'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { decimal, storedNumber } from '@/utils/decimal'
import { deepClone, isSameId } from '@/utils/tool'
import { areStored, type Delivered } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { deliveryNote } from '../links'
import type { ArrivalLine, PurchaseArrival, ReceiptPlace } from '../records'
import type { ArrivalHead } from '../service'
import { normalPurchase } from '../usePurchaseTypes'

/** A delivery note. Its `id` is empty until it is stored. */
interface Note extends PurchaseArrival, Omit<ArrivalHead, 'id' | keyof PurchaseArrival> {
  purchaseArrivalDetailInfoVOS: ArrivalLine[]
}

/** A delivery note in its form: a stored one, or a new one with a number of its own. */
export function useNote({ service, deliveryLineKey }: PurchasingEdition, delivered: Delivered) {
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
  const begin = begunOnce(async (): Promise<Note> => {
    const [number, supplier] = await Promise.all([service.getAsnCode(), service.whetherVendorUser()])
    // The rest of the answer is about the supplier, such as his id.
    const { vendorCode, vendorName, storageCode, storageName } = supplier.data ?? {}
    return { ...empty(), arrivalNo: query.arrivalNo || number.data, vendorCode, vendorName, storageCode, storageName }
  })
  async function load(arrivalNo: string): Promise<Note | null> {
    const lines = { arrivalNo, currentPage: 1, pageSize: 1000 }
    const [{ data }, listed] = await Promise.all([
      service.getDelivery(arrivalNo),
      service.getDeliveryLines(lines),
      delivered.ready?.(),
    ])
    // The answer may leave out by what the note is known here.
    const known = { id: data?.id || form.id, arrivalNo }
    return data && { ...empty(), ...data, ...known, purchaseArrivalDetailInfoVOS: listed.data?.list ?? [] }
  }
  /** Nobody has said how much is delivered: what is open then, unless somebody has emptied that. */
  function proposed(line: ArrivalLine): ArrivalLine {
    const { field } = delivered
    const shown = { ...deepClone(line), row_id: deliveryLineKey(line) }
    // Where nothing was open, 0 stands there.
    const isEmptied = lines.value.some(known => isSameId(known.row_id, shown.row_id) && known[field] === '')
    if (decimal(line[field]).eq(0)) shown[field] = isEmptied ? '' : storedNumber(line.syQty)
    delivered.follow?.(shown)
    return shown
  }

  const {
    stored: note,
    draft: form,
    ...draft
  } = useDraft<Note, Note>(
    (): Promise<Note | null> => (isNew && !form.id ? begin() : load(form.arrivalNo)),
    found => ({ ...found, purchaseArrivalDetailInfoVOS: found.purchaseArrivalDetailInfoVOS.map(proposed) }),
    {
      start: empty(),
      phaseOf: canEdit,
      closed: '送货单状态已变化，不能再修改',
      taken({ purchaseArrivalDetailInfoVOS: stored }) {
        takeFirstPlace()
        if (isEditable.value) void delivered.lookUp?.ask({ lines: lines.value, stored, fill: draft.fill })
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
    /** Whether the service has the note as it is shown. What is only proposed, it does not know yet. */
    isStored: () => draft.isStored() && areStored(lines.value, note.data?.purchaseArrivalDetailInfoVOS, delivered),
  }
}

export type NoteDraft = ReturnType<typeof useNote>
