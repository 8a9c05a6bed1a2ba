import { computed, nextTick } from 'vue'
import type { InventoryItem } from '@/business/warehouse/service'
import { placeBeingPicked } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode, usePdaScan } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { deWeight } from '@/utils/tool'
import { materialInPackage } from '../packages'
import { linesFault, type OtherStock, type OtherStockKind, type OtherStockLine } from './document'

/** Goods that come or leave without a business document: what is entered of them, new or loaded by the key in the address. */
export function useOtherStock<Line extends OtherStockLine>(kind: OtherStockKind<Line>) {
  const { query, openForResult, leaveWith } = usePage<Record<typeof kind.key, string>>()
  const key = query[kind.key] ?? ''
  const stored = useReply<OtherStock<Line> | null>(() => kind.open(key), null)
  /** Only there once the document has come. */
  const form = computed(() => stored.value.value!)
  void stored.ask()

  /** Materials that are listed already are only shown again. */
  async function confirmMaterialList(sources: InventoryItem[]) {
    const { basicForm, lines } = form.value
    const added = sources.map(source => kind.lineFrom(source, basicForm))
    lines.push(...deWeight(lines, added, 'materialNo'))
    await nextTick()
    const wanted = lines.find(({ materialNo }) => materialNo === added[0]?.materialNo)
    document.querySelector(`[data-line="${wanted?.row_id}"]`)?.scrollIntoView({ behavior: 'smooth', block: 'start' })
  }

  async function chooseMaterials() {
    const params = kind.materialsFor(form.value.basicForm)
    const chosen = await openForResult<InventoryItem[]>('addMaterialChooseEmit', './selectMaterial', { params })
    if (chosen) await confirmMaterialList(chosen)
  }

  async function queryMaterialInfo(barcode: string) {
    const found = await materialInPackage(barcode)
    if (found) await confirmMaterialList([found])
  }

  async function handleScanMaterial() {
    const barcode = await scanCode()
    if (barcode) await queryMaterialInfo(barcode)
  }

  function removeLine(line: Line) {
    form.value.lines = form.value.lines.filter(({ row_id }) => row_id !== line.row_id)
    form.value.removed.push(line)
  }

  const book = useBooking()
  const { run: handleSubmit, busy } = useSubmit(
    async (isDraft: boolean) => {
      // A place or a package that is still looked up belongs to the document.
      if (!(await settled())) return
      const { basicForm, lines } = form.value
      const fault = !key && !basicForm.factoryCode ? '请选择工厂' : await linesFault(lines, kind)
      if (fault) return toast(fault, { duration: 5000 })
      const saved = await book(() => kind.save(form.value, key, isDraft))
      if (saved) await leaveWith(saved.msg || '操作成功', { event: kind.event })
    },
    [stored],
  )

  usePdaScan(
    code => (placeBeingPicked() ?? queryMaterialInfo)(code),
    () => !busy.value && !!form.value,
  )

  return { form, stored, chooseMaterials, handleScanMaterial, removeLine, handleSubmit, busy }
}
