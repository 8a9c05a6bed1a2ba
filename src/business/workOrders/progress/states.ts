type Types = Record<string, string | undefined>

const orderStates: Types = { 已完成: 'success', 进行中: 'primary', 异常: 'error', 取消: 'warning', 待审核: 'info' }
const deliveryStates: Types = { 已完成发货: 'success', 发货进行中: 'primary', 未发货: 'warning' }

/** Style of a status tag. States without a type of their own, such as "草稿", have no fill colour. */
const tagOf = (types: Types) => (text?: string | null) => {
  const type = types[text ?? '']
  return { text: text ?? '', type: type ?? 'info', effect: type ? ('dark' as const) : ('plain' as const) }
}

export const orderTag = tagOf(orderStates)
export const deliveryTag = (text?: string | null) => ({ ...tagOf(deliveryStates)(text), effect: 'plain' as const })
