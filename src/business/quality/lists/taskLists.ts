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

/** Settings for the list of one kind of inspection. */
export interface TaskList {
  /** Label for the number of the source document. */
  caption: string
  number: keyof ListedTask & string
  fields: Fields<ListedTask>
  /** Data sources that are shown as a badge. Tasks created by hand always have one. Default: all sources. */
  sources?: string[]
  filters: TaskFilter[]
  approval: Omit<ApprovalRoute, 'type' | 'id'>
}

const fields: Fields<ListedTask> = [
  ['规格型号：', 'materialSpec'],
  ['创建时间：', 'createTime'],
]
const sampleApproval = { islist: 1, fromType: 1 } as const
const productionList: TaskList = {
  caption: '生产工单',
  number: 'productionWorkNo',
  fields,
  filters: ['status', 'workshopCode', 'productionLineCode', 'queryStartTime'],
  approval: sampleApproval,
}

export const taskLists: Record<InspectionKind, TaskList> = {
  iqc: {
    caption: '到货订单号',
    number: 'arrivalBillNo',
    fields: [['物料名称：', 'materialName'], ...fields],
    filters: ['status', 'warehouseCode', 'queryStartTime', 'isUrgent'],
    approval: sampleApproval,
  },
  fqc: { ...productionList, sources: ['采购协同'] },
  oqc: {
    caption: '发货单号',
    number: 'omDeliverOrder',
    fields,
    filters: ['status', 'warehouseCode', 'queryStartTime'],
    approval: sampleApproval,
  },
  ipqc: { ...productionList, approval: { islist: 1 } },
  fai: productionList,
}
