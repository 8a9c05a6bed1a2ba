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

/** A delivery note of a supplier. It gets its lines one order after the other, so it is stored before its first one. */
export function useDelivery(edition: PurchasingEdition, delivered = inMainUnits) {
  const { service } = edition
  const { ask, leaveTo } = usePage()
  const types = usePurchaseTypes(service)
  const { part, refuseHead, refuseLines } = useParts()
  const draft = useNote(edition, delivered)
  const { note, form, lines, places, isNew, isEditable, isStored, fill, wasKept } = draft
  const { store, isStoring } = useNoteHead(service, draft, types.nameOf)

  /** Lines need a note that is there. Nobody waits for it to look at them. */
  async function prepareLines() {
    const isDue = () => isNew && !form.id && !isStoring()
    if (isDue() && (await untilAnswered(note)) && isDue()) await store(refuse)
  }

  const { run: addLines, busy: adding } = useSubmit(async () => {
    if (!(await duringLoading(untilAnswered(note)))) return
    if (!form.id && !(await store(refuseHead))) return
    const { arrivalNo, segment3, vendorCode, shipDate = '' } = form
    const chosen = await ask(moreForDelivery, { arrivalNo, segment3, vendorCode, shipDate }, elsewhere(edition, moreForDelivery))
    if (!chosen?.length) return
    const added = { arrivalNo, shipDate, purchaseArrivalDetailInfoVOS: chosen.map(edition.deliveredLine) }
    // Also when the answer was lost: the note then says whether they are there.
    await service
      .addDeliveryLines(added)
      .then(({ msg }) => toast(msg || '添加成功', { icon: 'success' }))
      .finally(note.again)
  })

  const { run: deleteLine, busy: deleting } = useSubmit(async ({ row_id }: ArrivalLine) => {
    const isIt = (line: ArrivalLine) => line.row_id === row_id
    await deleteFromForm({ stored: note, fill }, form, 'purchaseArrivalDetailInfoVOS', isIt, () => service.deleteLine(row_id!))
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

  const { run: save, busy: saving } = useSubmit(
    async (status: 'newing' | 'delivery') => {
      const faulty = status === 'delivery' && undeliverable(lines.value, delivered, [someDelivered])
      if (faulty) return refuseLines(faulty.text, faulty.line.row_id)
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

  const { run: nullify, busy: leaving } = useNullify(edition, { arrival: note, form, wasKept }, '送货单', deliveryList)

  const isSent = computed(() => saving.value || leaving.value)
  const busy = computed(() => isSent.value || adding.value || deleting.value)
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
