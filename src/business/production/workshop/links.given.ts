/*
 * Supplies example parameters for links that require some, taken from the first record that the
 * backend lists, so that they point to existing data.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { reportPrint, taskWork, workingDocuments } from './links'
import type { WorkshopTask } from './records'

const firstTask = ({ first }: FixtureContext) =>
  first<WorkshopTask>('ime/web/kzrMeWorkOrderOperateRecord/queryWorkOrderTaskListApp', { pageNo: 1, pageSize: 1 })

export default [
  linkFixture(taskWork)(async visit => ({ code: (await firstTask(visit)).productionOrderCode })),
  linkFixture(workingDocuments)(async visit => {
    // A task without these codes yields empty strings, as the link requires both parameters.
    const { orderCode = '', processCode = '' } = await firstTask(visit)
    return { orderCode, processCode }
  }),
  linkFixture(reportPrint)(async ({ first }) => {
    const query = { pageNo: 1, pageSize: 1 }
    return { id: (await first<{ id: string }>('ime/web/kzrMeWorkOrderOperateRecord/getDetailReportRecord', query)).id }
  }),
]
