/** How far a document is, and the kind of its tag. */
const states: Record<string, { text: string; type: string }> = {
  draft: { text: '草稿', type: 'primary' },
  checking: { text: '审核中', type: 'primary' },
  todo: { text: '待出库', type: 'warning' },
  partial: { text: '部分出库', type: 'warning' },
  done: { text: '已出库', type: 'success' },
  close: { text: '已关闭', type: 'info' },
}

export const statusTag = (status = '') => states[status] ?? { text: status }

export const canBeIssued = (status?: string) => status === 'todo' || status === 'partial'
