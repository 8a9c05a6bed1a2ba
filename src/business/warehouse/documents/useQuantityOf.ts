import { watch, type Ref } from 'vue'

/**
 * Clears a quantity as soon as another material is found than the one it was typed for. That is the material scanned last at the
 * time of typing, whether it was found or not. Returns the function to call with each material found.
 */
export function useQuantityOf(quantity: Ref<number | string>, searchVal: Ref<string>) {
  /** Code of the material that the quantity was typed for. */
  let quantityOwner = ''
  /** Last search text, and the code of the material found with it. The two may be spelled differently. */
  let lastMatch = { code: '', materialNo: '' }
  watch(quantity, () => (quantityOwner = searchVal.value === lastMatch.code ? lastMatch.materialNo : searchVal.value), {
    flush: 'sync',
  })

  return function onMaterialFound(materialNo: string) {
    if (quantityOwner && quantityOwner !== searchVal.value && quantityOwner !== materialNo) quantity.value = ''
    quantityOwner = materialNo
    lastMatch = { code: searchVal.value, materialNo }
  }
}
