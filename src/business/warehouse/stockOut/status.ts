import { statusTags } from '../documents/status'
import type { StockStatus } from '../service'

export const statusTag = statusTags({ todo: '待出库', partial: '部分出库', done: '已出库' })

/** Options of the status filter. The service may leave out their names. */
export const stateOptions = (states?: StockStatus[] | null) =>
  (states ?? []).map(({ code, name }) => ({ value: code, label: name || statusTag(code).text }))
