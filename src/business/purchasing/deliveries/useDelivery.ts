import { computed } from 'vue'
import { deleteFromForm } from '@/components/lists/deleteAndLook'
import { useParts } from '@/components/useParts'
import { sendAndLook } from '@/kit/booking'
import { duringLoading } from '@/kit/notices/loading'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { useNullify } from '../arrivals/useNullify'
import { asArrived, inMainUnits, undeliverable } from '../delivered'
import type { PurchasingEdition } from '../edition'
import { deliveryList, elsewhere, moreForDelivery } from '../links'
import { someDelivered } from '../quantities'
import type { ArrivalLine } from '../records'
import { usePurchaseTypes } from '../usePurchaseTypes'
import { useNote } from './useNote'
import { useNoteHead } from './useNoteHead'

/** State and actions of the page of a delivery note. Lines can only be added to a stored note, so its header is stored first. */
export function useDelivery(edition: PurchasingEdition, delivered = inMainUnits) {
  const { service } = edition
  const { ask, leaveTo } = usePage()
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()
  const draft = useNote(edition, delivered)
  const { note, form, lines, places, isNew, isEditable, isStored, fill, wasKept } = draft
  const { store, isStoring } = useNoteHead(service, draft, types.nameOf)

  /** Stores a new note in the background when the user turns to its lines. */
  async function prepareLines() {
    const shouldStore = () => isNew && !form.id && !isStoring()
    if (shouldStore() && (await untilAnswered(note)) && shouldStore()) await store(refuse)
  }

  const { run: addLines, busy: isAdding } = useSubmit(async () => {
    if (!(await duringLoading(untilAnswered(note)))) return
    if (!form.id && !(await store(refuseHead))) return
    const { arrivalNo, segment3, vendorCode, shipDate = '' } = form
    const orderLines = await ask(
      moreForDelivery,
      { arrivalNo, segment3, vendorCode, shipDate },
      elsewhere(edition, moreForDelivery),
    )
    if (!orderLines?.length) return
    const newLines = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: orderLines.map(edition.deliveredLine) }
    // Reload even if the response was lost: the note then shows whether the lines were added.
    await service
      .addDeliveryLines(newLines)
      .then(({ msg }) => toast(msg || '添加成功', { icon: 'success' }))
      .finally(note.again)
  })

  const { run: deleteLine, busy: isDeleting } = useSubmit(async ({ row_id }: ArrivalLine) => {
    const isDeletedLine = (line: ArrivalLine) => line.row_id === row_id
    await deleteFromForm({ stored: note, fill }, form, 'purchaseArrivalDetailInfoVOS', isDeletedLine, () =>
      service.deleteLine(row_id!),
    )
  })

  async function storeLines(status: string) {
    const purchaseArrivalDetailInfoVOS = lines.value.map(line => ({ ...asArrived(line, delivered), row_id: undefined }))
    const names = {
      cgTypeName: types.nameOf(form.segment3),
      receiveAddrName: places.data.find(({ receiptPlaceCode }) => receiptPlaceCode === form.receiveAddr)?.receiptPlaceName,
    }
    await sendAndLook(
      () => service.updateDelivery({ ...form, ...names, purchaseArrivalDetailInfoVOS, status }),
      async () => (await note.again()) && status !== 'newing' && form.status === status,
    )
  }

  const { run: save, busy: isSaving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const invalidLine = status === 'delivery' && undeliverable(lines.value, delivered, [someDelivered])
      if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.row_id)
      if (!(await store(refuseHead))) return
      if (!lines.value.length && status !== 'newing') return refuseLines('请添加物料明细')
      if (lines.value.length) await storeLines(status)
      wasKept()
      if (status === 'delivery') return leaveTo('操作成功', elsewhere(edition, deliveryList))
      toast('操作成功', { icon: 'success' })
      await note.again()
    },
    [note],
    [types.types, places, ...(delivered.lookUp ? [delivered.lookUp] : [])],
  )

  const { run: nullify, busy: isNullifying } = useNullify(edition, { arrival: note, form, wasKept }, '送货单', deliveryList)

  const isSent = computed(() => isSaving.value || isNullifying.value)
  const busy = computed(() => isSent.value || isAdding.value || isDeleting.value)
  return {
    part,
    note,
    form,
    lines,
    types,
    places,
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
