/*
 * Connects the page of a delivery note with the service: storing the header, adding and deleting
 * lines, saving, delivering and voiding. The actions share one draft from `useNote`, and
 * `useNoteHead` stores its header. Adding and saving call `store` before they deal with lines and
 * stop if it fails. Afterwards the note is reloaded or the list opens.
 */
import { computed } from 'vue'
import { deleteFromForm } from '@/components/lists/deleteEntries'
import { useParts } from '@/components/useParts'
import { sendAndVerify } from '@/kit/booking'
import { trackCall } from '@/kit/notices/loading'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { useNullify } from '../arrivals/useNullify'
import { asArrived, inMainUnits, firstInvalidLine } from '../deliveredQuantity'
import type { PurchasingEdition } from '../edition'
import { deliveryList, addressIn, moreForDelivery } from '../links'
import { someDelivered } from '../quantities'
import type { ArrivalLine } from '../records'
import { usePurchaseTypes } from '../usePurchaseTypes'
import { useNote } from './useNote'
import { useNoteHead } from './useNoteHead'

/** State and actions of the page of a delivery note. Lines can only be added to a stored note, so its header is stored first. */
export function useDelivery(edition: PurchasingEdition, quantitySettings = inMainUnits) {
  const { service } = edition
  const { ask, toastAndOpenList } = usePage()
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()
  const draft = useNote(edition, quantitySettings)
  const { note, form, lines, places, isNew, isEditable, isStored, fill, markSaved } = draft
  const { store, isStoring } = useNoteHead(service, draft, types.nameOf)

  /** Stores a new note in the background when the user turns to its lines. */
  async function prepareLines() {
    // Asked again after the wait, because another action may have stored the header or begun to do
    // so by then. Without the second check, two quick visits to the lines could both create a
    // note.
    const shouldStore = () => isNew && !form.id && !isStoring()
    if (shouldStore() && (await waitOrRetry(note)) && shouldStore()) await store(showError)
  }

  const { run: addLines, busy: isAdding } = useSubmit(async () => {
    if (!(await trackCall(waitOrRetry(note)))) return
    // The lines need the `arrivalNo` of a stored note, so a header that cannot be stored ends the
    // action before the selection page opens.
    if (!form.id && !(await store(refuseHead))) return
    const { arrivalNo, segment3, vendorCode, shipDate = '' } = form
    const orderLines = await ask(
      moreForDelivery,
      { arrivalNo, segment3, vendorCode, shipDate },
      addressIn(edition, moreForDelivery),
    )
    // Leaving the selection without lines changes nothing further, but a header stored just before
    // stays stored.
    if (!orderLines?.length) return
    const newLines = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: orderLines.map(edition.deliveredLine) }
    // Reload even if the response was lost: the note then shows whether the lines were added.
    await service
      .addDeliveryLines(newLines)
      .then(({ msg }) => toast(msg || '添加成功', { icon: 'success' }))
      .finally(note.reload)
  })

  const { run: deleteLine, busy: isDeleting } = useSubmit(async ({ row_id }: ArrivalLine) => {
    // Lines are matched by `row_id`, which is also the id that the service deletes by.
    const isDeletedLine = (line: ArrivalLine) => line.row_id === row_id
    await deleteFromForm({ stored: note, fill }, form, 'purchaseArrivalDetailInfoVOS', isDeletedLine, () =>
      service.deleteLine(row_id!),
    )
  })

  async function storeLines(status: string) {
    // The delivered quantity also becomes the arrived one: "5.00" is sent as the number 5 in both
    // fields. `row_id` is blanked in the copies, so the lines on the screen keep theirs.
    const purchaseArrivalDetailInfoVOS = lines.value.map(line => ({ ...asArrived(line, quantitySettings), row_id: undefined }))
    const names = {
      cgTypeName: types.nameOf(form.segment3),
      receiveAddrName: places.data.find(({ receiptPlaceCode }) => receiptPlaceCode === form.receiveAddr)?.receiptPlaceName,
    }
    // After a lost response the reloaded status tells whether the request succeeded. This cannot
    // work for "newing", which the note had before as well, so such a save counts as failed.
    // Status, names and lines stand after `form` to override its values.
    await sendAndVerify(
      () => service.updateDelivery({ ...form, ...names, purchaseArrivalDetailInfoVOS, status }),
      async () => (await note.reload()) && status !== 'newing' && form.status === status,
    )
  }

  const { run: save, busy: isSaving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      // Checked before anything is sent. Drafts skip it, so a line may be saved without a
      // quantity. An empty list has no invalid line and passes here.
      const invalidLine = status === 'delivery' && firstInvalidLine(lines.value, quantitySettings, [someDelivered])
      if (invalidLine) return refuseLines(invalidLine.text, invalidLine.line.row_id)
      if (!(await store(refuseHead))) return
      // Stands after `store` on purpose of order: a note without lines keeps its header, but it
      // cannot be delivered.
      if (!lines.value.length && status !== 'newing') return refuseLines('请添加物料明细')
      if (lines.value.length) await storeLines(status)
      markSaved()
      if (status === 'delivery') return toastAndOpenList('操作成功', addressIn(edition, deliveryList))
      toast('操作成功', { icon: 'success' })
      // The page stays open after a draft is saved, so it is brought up to the stored state. A
      // delivered note has already left for the list.
      await note.reload()
    },
    [note],
    [types.types, places, ...(quantitySettings.lookUp ? [quantitySettings.lookUp] : [])],
  )

  const { run: nullify, busy: isNullifying } = useNullify(edition, { arrival: note, form, markSaved }, '送货单', deliveryList)

  // Covers saving and voiding, while `busy` also includes changes to the lines.
  const isSending = computed(() => isSaving.value || isNullifying.value)
  const busy = computed(() => isSending.value || isAdding.value || isDeleting.value)
  return {
    part,
    note,
    form,
    lines,
    types,
    places,
    quantitySettings,
    isEditable,
    isStored,
    isSending,
    busy,
    prepareLines,
    addLines,
    deleteLine,
    save,
    nullify,
  }
}

export type DeliveryWork = ReturnType<typeof useDelivery>
