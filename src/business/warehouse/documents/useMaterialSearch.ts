import { ref, type Ref } from 'vue'
import { scanCode } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { actionQueueOf } from '@/kit/actionQueue'
import { placeOfStock } from '../places'
import type { InventoryService } from '../service'
import type { MaterialForm } from './materialForm'
import { scannedMaterialNo } from './scannedMaterialNo'
import { useQuantityOf } from './useQuantityOf'

type Material = NonNullable<Awaited<ReturnType<InventoryService['getItemInfoByCode']>>['data']>

interface SearchOptions {
  service: InventoryService
  form: MaterialForm
  /** Booked quantity. It is cleared if it was typed for another material. */
  quantity: Ref<number | string>
  /**
   * Called with each result. `isOther`: the material differs from the last one. Without an `itemCode` there is no such material.
   */
  onResult: (material: Material, isOther: boolean) => void
  /** Clears the place if the next material may be stored elsewhere. */
  clearPlace?: () => void
}

/** Finds the material of a form by its code. */
export function useMaterialSearch({ service, form, quantity, onResult, clearPlace }: SearchOptions) {
  const searchVal = ref('')
  const clearQuantityOfOther = useQuantityOf(quantity, searchVal)
  let lastMaterialNo = ''
  const material = useReply<Material | null, { materialNo: string; dropEntries: () => void }>(
    async ({ materialNo }) => (await service.getItemInfoByCode({ materialNo })).data ?? {},
    null,
    (result, { dropEntries }) => {
      const { itemCode = '', itemName = '', itemSpec = '' } = result
      Object.assign(form, { materialNo: itemCode, modelName: itemName, modelSpec: itemSpec })
      const isOther = !!itemCode && !!lastMaterialNo && itemCode !== lastMaterialNo
      if (isOther) dropEntries()
      onResult(result, isOther)
      if (itemCode) clearQuantityOfOther(itemCode)
      lastMaterialNo = itemCode || lastMaterialNo
      if (!itemCode) showError('物料编码不存在，请重新输入或扫码', { duration: 2500 })
    },
  )

  async function searchEvent() {
    const text = searchVal.value.trim()
    if (!text) return
    const materialNo = scannedMaterialNo(text)
    // The search field always shows the material that is booked.
    searchVal.value = materialNo || form.materialNo
    if (!materialNo) return showError('不能识别此二维码')
    const previousPlace = placeOfStock(form)
    // Cleared before the search: a place that is scanned meanwhile belongs to the new material.
    clearPlace?.()
    await actionQueueOf(form).switchBasis('物料', dropEntries => material.ask({ materialNo, dropEntries }))
    if (material.state !== 'failed') return
    searchVal.value = form.materialNo
    if (!form.factoryCode) Object.assign(form, previousPlace)
  }

  async function scanEvent(scannedCode?: string) {
    const code = scannedCode ?? (await scanCode())
    if (!code) return
    searchVal.value = code
    await searchEvent()
  }

  return { searchVal, searchEvent, scanEvent }
}

export type MaterialSearch = ReturnType<typeof useMaterialSearch>
