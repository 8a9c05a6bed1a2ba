import { statusTags, type StatusTag } from '@/business/warehouse/documents/status'

/**
 * Status tags for production documents that the warehouse processes. Partly processed ones have the same colour as finished ones.
 */
export function statusOf(names: Parameters<typeof statusTags>[0]): StatusTag {
  const tagOf = statusTags(names)
  return status => (status === 'partial' ? { ...tagOf(status), type: 'success' } : tagOf(status))
}
