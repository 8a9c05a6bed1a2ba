import { statusTags } from '../documents/status'

export const statusTag = statusTags({ todo: '待出库', partial: '部分出库', done: '已出库' })
