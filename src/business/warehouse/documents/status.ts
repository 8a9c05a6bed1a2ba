/** How far a document is; the names of some states tell whether goods come or go. */
const names = { draft: '草稿', checking: '审核中', close: '已关闭' }
const types: Record<string, string> = {
  draft: 'primary',
  checking: 'primary',
  todo: 'warning',
  partial: 'warning',
  done: 'success',
  close: 'info',
}

export type StatusTag = (status?: string) => { text: string; type?: string }

export function statusTags(own: Record<'todo' | 'partial' | 'done', string>): StatusTag {
  const texts: Record<string, string> = { ...names, ...own }
  return (status = '') => ({ text: texts[status] ?? status, type: types[status] })
}

/** Goods can still be booked with it. */
export const isWaiting = (status?: string) => status === 'todo' || status === 'partial'
