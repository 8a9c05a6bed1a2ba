import { pageLink } from '@/kit/pages/link'

/** The tasks and the devices. `orderCode`: whose tasks to show. */
export const productionHome = pageLink<{ orderCode?: string }>('../production-report/index')

/** The work on a task. `pickTaskNo`: the document of its material, which was scanned to find it. */
export const taskWork = pageLink<{ code: string; pickTaskNo?: string }>('../production-report/handle-task', '', { code: true })

/** The working documents of a process. */
export const workingDocuments = pageLink<{ orderCode: string; processCode: string; productionOrderCode?: string }>(
  '../production-report/sop',
  '',
  { orderCode: true, processCode: true },
)

/** What was reported: all of it, of a task, or (lumbrisk) of a process of an order. */
export const recordList = pageLink<{ productionOrderCode?: string; orderCode?: string; processCode?: string }>(
  '../production-report/report-record',
)

/** Prints what was reported. `id`: the records, joined by ",". */
export const reportPrint = pageLink<{ id: string }>('../production-report/components/print-report', '', { id: true })
