/**
 * Returns why the chosen products cannot be added, or undefined if they can. `presentCodes`:
 * codes of the products that are already there.
 */
export function selectionFault(selectedProducts: { code: string; name: string }[], presentCodes = '') {
  if (!selectedProducts.length) return '请选择数据'
  const codes = presentCodes.split(',').filter(Boolean)
  const duplicates = selectedProducts.filter(({ code }) => codes.includes(String(code)))
  return duplicates.length ? `请勿重复添加产品${duplicates.map(({ name }) => name).join()}` : undefined
}
