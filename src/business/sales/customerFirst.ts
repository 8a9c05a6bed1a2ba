import { refuse } from '@/kit/notices/toast'

/**
 * Nobody turns to the products of a document before he has chosen its customer. `isStored`: the customer is known, also while the document
 * is still on its way.
 */
export const customerFirst = (form: { head: { custName?: string | null } }, isStored: boolean) => (to: 'base' | 'lines') => {
  if (to === 'base' || isStored || form.head.custName) return true
  refuse('请先选择客户')
  return false
}
