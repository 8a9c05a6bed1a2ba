import { showError } from '@/kit/notices/toast'

/**
 * Guards the tab with the products of a document: the customer has to be chosen first. `isStored`: the document has
 * a customer, even if it is still loading.
 */
export const customerFirst = (form: { head: { custName?: string | null } }, isStored: boolean) => (to: 'base' | 'lines') => {
  if (to === 'base' || isStored || form.head.custName) return true
  showError('请先选择客户')
  return false
}
