import type { Fields } from '@/components/cards/fields'
import type { InspectionKind } from '../kinds'
import type { ApprovalRoute } from '../links'
import type { ListedTask } from '../records'

export const taskTabs = [
  { title: '全部任务', value: '' },
  { title: '我的任务', value: 'myTask' },
  { title: '待认领', value: 'accept' },
  { title: '已完成', value: 'myFinishedTask' },
]

export type TaskFilter = 'status' | 'warehouseCode' | 'workshopCode' | 'productionLineCode' | 'queryStartTime' | 'isUrgent'

/** What the list of one kind has of its own. */
export interface TaskList {
  /** The document from which a task comes. */
  caption: string
  number: keyof ListedTask & string
  fields: Fields<ListedTask>
  /** Sources that stand out; any other has no badge. Without them every source has one. */
  sources?: string[]
  filters: TaskFilter[]
  approval: Omit<ApprovalRoute, 'type' | 'id'>
}

const fields: Fields<ListedTask> = [
  ['规格型号：', 'materialSpec'],
  ['创建时间：', 'createTime'],
]
const samples = { islist: 1, fromType: 1 } as const
const made: TaskList = {
  caption: '生产工单',
  number: 'productionWorkNo',
  fields,
  filters: ['status', 'workshopCode', 'productionLineCode', 'queryStartTime'],
  approval: samples,
}

export const taskLists: Record<InspectionKind, TaskList> = {
  iqc: {
    caption: '到货订单号',
    number: 'arrivalBillNo',
    fields: [['物料名称：', 'materialName'], ...fields],
    filters: ['status', 'warehouseCode', 'queryStartTime', 'isUrgent'],
    approval: samples,
  },
  fqc: { ...made, sources: ['采购协同'] },
  oqc: {
    caption: '发货单号',
    number: 'omDeliverOrder',
    fields,
    filters: ['status', 'warehouseCode', 'queryStartTime'],
    approval: samples,
  },
  ipqc: { ...made, approval: { islist: 1 } },
  fai: made,
}
