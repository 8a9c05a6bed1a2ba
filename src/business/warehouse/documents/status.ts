/** Status texts that all documents share. The other texts differ between stock-in and stock-out. */
const commonTexts = { draft: '草稿', checking: '审核中', close: '已关闭' }
const tagTypes: Record<string, string> = {
  draft: 'primary',
  checking: 'primary',
  todo: 'warning',
  partial: 'warning',
  done: 'success',
  close: 'info',
}

export type StatusTag = (status?: string) => { text: string; type?: string }

export function statusTags(bookingTexts: Record<'todo' | 'partial' | 'done', string>): StatusTag {
  const texts: Record<string, string> = { ...commonTexts, ...bookingTexts }
  return (status = '') => ({ text: texts[status] ?? status, type: tagTypes[status] })
}

/** Whether goods can still be booked with a document in this status. */
export const isWaiting = (status?: string) => status === 'todo' || status === 'partial'
