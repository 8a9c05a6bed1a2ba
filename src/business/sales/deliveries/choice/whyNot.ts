/** Why chosen products cannot be handed back; nothing: they can. `present`: the codes of those that are there already. */
export function whyNot(chosen: { code: string; name: string }[], present = '') {
  if (!chosen.length) return '请选择数据'
  const codes = present.split(',').filter(Boolean)
  const again = chosen.filter(({ code }) => codes.includes(String(code)))
  return again.length ? `请勿重复添加产品${again.map(({ name }) => name).join()}` : undefined
}
