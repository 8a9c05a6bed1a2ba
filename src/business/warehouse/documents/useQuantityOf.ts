import { watch, type Ref } from 'vue'

/**
 * Keeps a quantity with the material that it was typed for: the one that was scanned last by then, found or not. Gives what is
 * called with each material that is found; it clears the quantity of another one.
 */
export function useQuantityOf(quantity: Ref<number | string>, searchVal: Ref<string>) {
  let typedFor = ''
  watch(quantity, () => (typedFor = searchVal.value), { flush: 'sync' })

  return function found(materialNo: string) {
    if (typedFor && typedFor !== searchVal.value && typedFor !== materialNo) quantity.value = ''
    typedFor = materialNo
  }
}
