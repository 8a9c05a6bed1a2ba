import type { Fields } from '@/components/cards/fields'
import type { StockInDocument, StockInType } from '../service'

type Partners = Pick<StockInDocument, 'supplierName' | 'supplyName' | 'workshopName' | 'customerName'>

interface TypeOfDocument {
  title: string
  /** Whom the goods come from, where that is shown. */
  partner?: Fields<Partners>[number]
  /** The kinds of business codes that name a batch for such a document, and the field with its number. */
  codes: string[]
  batchNo: 'batchNo' | 'batchNum'
}

const supplier: TypeOfDocument['partner'] = ['供应商', ({ supplierName, supplyName }) => supplierName || supplyName]
const workshop: TypeOfDocument['partner'] = ['车间', 'workshopName']
const every: Pick<TypeOfDocument, 'codes' | 'batchNo'> = { codes: ['MC', 'IM', 'SM'], batchNo: 'batchNo' }

const stockInTypes: Record<StockInType, TypeOfDocument> = {
  PURCHASE_IN: { title: '采购入库', partner: supplier, codes: ['MC'], batchNo: 'batchNo' },
  PRODUCTION_IN: { title: '生产入库', partner: workshop, codes: ['SM'], batchNo: 'batchNum' },
  PICK_RETURN_IN: { title: '生产退料', partner: supplier, ...every },
  OTHER_IN: { title: '其它入库', ...every },
  SCRAP_IN: { title: '报废入库', partner: workshop, ...every },
  OUT_SOURCE_RETURN_IN: { title: '委外退料', partner: supplier, ...every },
  ORDER_RETURN_IN: { title: '销售退货', partner: ['客户名称', 'customerName'], ...every },
}

/** A type that nobody knows has no title, and no business code fits it. */
export const typeOfReceipt = (type?: string): TypeOfDocument =>
  stockInTypes[type as StockInType] ?? { title: '', partner: supplier, codes: [], batchNo: 'batchNo' }
