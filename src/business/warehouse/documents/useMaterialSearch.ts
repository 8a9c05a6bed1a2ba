import { ref } from 'vue'
import { emptyPlace } from '@/components/places'
import { scanCode } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { placeOfStock } from '../places'
import type { InventoryService } from '../service'
import type { MaterialForm } from './materialForm'

type Found = NonNullable<Awaited<ReturnType<InventoryService['getItemInfoByCode']>>['data']>

/**
 * Finds the material of a form by its code. `taken` hears of every answer, and whether it is another material than the last
 * one; without an `itemCode` there is no such material.
 */
export function useMaterialSearch(
  service: InventoryService,
  form: MaterialForm,
  taken: (material: Found, isOther: boolean) => void,
  keepsPlace = false,
) {
  const searchVal = ref('')
  let last = ''
  const material = useReply<Found | null, string>(
    async materialNo => (await service.getItemInfoByCode({ materialNo })).data ?? {},
    null,
    found => {
      const { itemCode = '', itemName = '', itemSpec = '' } = found
      Object.assign(form, { materialNo: itemCode, modelName: itemName, modelSpec: itemSpec })
      taken(found, !!itemCode && !!last && itemCode !== last)
      last = itemCode || last
      if (!itemCode) toast('物料编码不存在，请重新输入或扫码', { duration: 2500 })
    },
  )

  async function searchEvent() {
    if (!searchVal.value.trim()) return
    const before = placeOfStock(form)
    // A place that is scanned while the material is looked up is that of the new one.
    if (!keepsPlace) Object.assign(form, emptyPlace())
    await material.ask(searchVal.value.trim())
    if (material.state.value !== 'failed') return
    // What stands in the field is what is booked.
    searchVal.value = form.materialNo
    if (!form.factoryCode) Object.assign(form, before)
  }

  async function scanEvent(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (!code) return
    searchVal.value = code
    await searchEvent()
  }

  return { searchVal, searchEvent, scanEvent }
}

export type MaterialSearch = ReturnType<typeof useMaterialSearch>
