import { statusTags, type StatusTag } from '@/business/warehouse/documents/status'

/** A document of production that the warehouse books: what it has begun with looks like what it is done with. */
export function statusOf(names: Parameters<typeof statusTags>[0]): StatusTag {
  const tagOf = statusTags(names)
  return status => (status === 'partial' ? { ...tagOf(status), type: 'success' } : tagOf(status))
}
