import { typeOfReceipt as typeOf } from '@/business/warehouse/documents/stockInTypes'

/** Purchases name their supplier in a field of their own. */
export const typeOfReceipt = (type?: string): ReturnType<typeof typeOf> =>
  type === 'PURCHASE_IN' ? { ...typeOf(type), partner: ['供应商', 'supplyName'] } : typeOf(type)
