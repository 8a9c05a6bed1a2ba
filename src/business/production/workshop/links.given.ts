import { given, type Visit } from '@/testing/given'
import { reportPrint, taskWork, workingDocuments } from './links'
import type { WorkshopTask } from './records'

const firstTask = ({ first }: Visit) =>
  first<WorkshopTask>('ime/web/kzrMeWorkOrderOperateRecord/queryWorkOrderTaskListApp', { pageNo: 1, pageSize: 1 })

export default [
  given(taskWork)(async visit => ({ code: (await firstTask(visit)).productionOrderCode })),
  given(workingDocuments)(async visit => {
    const { orderCode = '', processCode = '' } = await firstTask(visit)
    return { orderCode, processCode }
  }),
  given(reportPrint)(async ({ first }) => {
    const query = { pageNo: 1, pageSize: 1 }
    return { id: (await first<{ id: string }>('ime/web/kzrMeWorkOrderOperateRecord/getDetailReportRecord', query)).id }
  }),
]
