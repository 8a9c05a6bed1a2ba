import { watch, type Ref } from 'vue'

/**
 * Keeps a quantity with the material that it was typed for: the one that was scanned last by then, found or not. Gives what is
 * called with each material that is found; it clears the quantity of another one.
 */
export function useQuantityOf(quantity: Ref<number | string>, searchVal: Ref<string>) {
  let typedFor = ''
  /** The label may write the code otherwise than the one who typed it. */
  let last = { code: '', materialNo: '' }
  watch(quantity, () => (typedFor = searchVal.value === last.code ? last.materialNo : searchVal.value), { flush: 'sync' })

  return function found(materialNo: string) {
    if (typedFor && typedFor !== searchVal.value && typedFor !== materialNo) quantity.value = ''
    typedFor = materialNo
    last = { code: searchVal.value, materialNo }
  }
}
