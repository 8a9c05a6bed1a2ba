import type { Fields } from '@/components/cards/fields'
import type { StockDocument } from '../records'
import type { MouldService } from '../service'

const applicant: Fields<Partial<StockDocument>> = [
  ['申请人', 'applyUserStr'],
  ['创建时间', 'createTime'],
]

/** Moulds leave the store for a work order ("out"), or come back ("in"). */
export const stockWays = (service: MouldService) => ({
  out: {
    title: '模具出库',
    caption: '出库单号',
    fields: [['生产工单号', 'productionWorkNo'], ...applicant] as Fields<Partial<StockDocument>>,
    /** Those that lie in the store. */
    offered: { status: '1' }, // unconfirmed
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
    /** Those that are out. */
    offered: { type: 'stockin', status: '2' }, // unconfirmed
    getList: service.getStockIns,
    get: service.getStockIn,
    remove: service.deleteStockIns,
    save: service.saveStockIn,
    submit: service.submitStockIn,
  },
})
export type StockWay = keyof ReturnType<typeof stockWays>

const colours: Record<string, string> = { 1: 'warning', 2: 'success' } // unconfirmed
/** How far a document is. */
export const stateTag = ({ status = '', statusStr }: { status?: string; statusStr?: string }) =>
  statusStr ? { text: statusStr, type: colours[status] } : undefined
