import { ref, type Ref } from 'vue'
import { scanCode } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { turnsOf } from '@/kit/turns'
import { placeOfStock } from '../places'
import type { InventoryService } from '../service'
import type { MaterialForm } from './materialForm'
import { materialOn } from './materialOn'
import { useQuantityOf } from './useQuantityOf'

type Found = NonNullable<Awaited<ReturnType<InventoryService['getItemInfoByCode']>>['data']>

interface Search {
  service: InventoryService
  form: MaterialForm
  /** How much of it is booked: what was typed for another material goes. */
  quantity: Ref<number | string>
  /** Hears of every answer, and whether it is another material than the last one. Without an `itemCode` there is no such material. */
  taken: (material: Found, isOther: boolean) => void
  /** Where another material does not lie at the place of the last one. */
  clearPlace?: () => void
}

/** Finds the material of a form by its code. */
export function useMaterialSearch({ service, form, quantity, taken, clearPlace }: Search) {
  const searchVal = ref('')
  const clearOther = useQuantityOf(quantity, searchVal)
  let last = ''
  const material = useReply<Found | null, { materialNo: string; leave: () => void }>(
    async ({ materialNo }) => (await service.getItemInfoByCode({ materialNo })).data ?? {},
    null,
    (found, { leave }) => {
      const { itemCode = '', itemName = '', itemSpec = '' } = found
      Object.assign(form, { materialNo: itemCode, modelName: itemName, modelSpec: itemSpec })
      const isOther = !!itemCode && !!last && itemCode !== last
      if (isOther) leave()
      taken(found, isOther)
      if (itemCode) clearOther(itemCode)
      last = itemCode || last
      if (!itemCode) refuse('物料编码不存在，请重新输入或扫码', { duration: 2500 })
    },
  )

  async function searchEvent() {
    const text = searchVal.value.trim()
    if (!text) return
    const materialNo = materialOn(text)
    // What stands in the field is what is booked.
    searchVal.value = materialNo || form.materialNo
    if (!materialNo) return refuse('不能识别此二维码')
    const before = placeOfStock(form)
    // A place that is scanned while the material is looked up is that of the new one.
    clearPlace?.()
    await turnsOf(form).turn('物料', leave => material.ask({ materialNo, leave }))
    if (material.state !== 'failed') return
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
