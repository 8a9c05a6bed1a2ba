import type { Fields } from '@/components/cards/fields'
import type { StockDocument } from '../records'
import type { MouldService } from '../service'

const applicant: Fields<Partial<StockDocument>> = [
  ['申请人', 'applyUserStr'],
  ['创建时间', 'createTime'],
]

/** Texts, fields and calls of a stock-out ("out") and of a return ("in"). */
export const stockKinds = (service: MouldService) => ({
  out: {
    title: '模具出库',
    caption: '出库单号',
    fields: [['生产工单号', 'productionWorkNo'], ...applicant] as Fields<Partial<StockDocument>>,
    /** Query of the mould picker: moulds in the store. */
    pickerQuery: { status: '1' }, // unconfirmed: the status
    getList: service.getStockOuts,
    get: service.getStockOut,
    remove: service.deleteStockOuts,
    save: service.saveStockOut,
    submit: service.submitStockOut,
  },
  in: {
    title: '模具入库',
    caption: '入库单号',
    fields: applicant,
    /** Query of the mould picker: moulds outside the store. */
    pickerQuery: { type: 'stockin', status: '2' }, // unconfirmed: the status
    getList: service.getStockIns,
    get: service.getStockIn,
    remove: service.deleteStockIns,
    save: service.saveStockIn,
    submit: service.submitStockIn,
  },
})
export type StockKind = keyof ReturnType<typeof stockKinds>

const colours: Record<string, string> = { 1: 'warning', 2: 'success' } // unconfirmed: the codes
/** Status tag of a document. Undefined if the service does not name its status. */
export const stateTag = ({ status = '', statusStr }: { status?: string; statusStr?: string }) =>
  statusStr ? { text: statusStr, type: colours[status] } : undefined
