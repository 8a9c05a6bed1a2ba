import { pageLink } from '@/kit/pages/link'

/** Start page with the tasks and the devices. `orderCode`: shows the tasks of this order. */
export const productionHome = pageLink<{ orderCode?: string }>('../production-report/index')

/** Page for the work on a task. `pickTaskNo`: picking document of its material, if this was scanned to find the task. */
export const taskWork = pageLink<{ code: string; pickTaskNo?: string }>('../production-report/handle-task', '', { code: true })

/** Working documents of a process. */
export const workingDocuments = pageLink<{ orderCode: string; processCode: string; productionOrderCode?: string }>(
  '../production-report/sop',
  '',
  { orderCode: true, processCode: true },
)

/** Report records: all of them, those of a task, or (only lumbrisk) those of a process of an order. */
export const recordList = pageLink<{ productionOrderCode?: string; orderCode?: string; processCode?: string }>(
  '../production-report/report-record',
)

/** Page to print report records. `id`: their ids, joined by ",". */
export const reportPrint = pageLink<{ id: string }>('../production-report/components/print-report', '', { id: true })
