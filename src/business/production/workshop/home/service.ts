import { quiet, type Calls } from '../calls'
import type { WorkshopTask } from '../records'

/** Stored working document of a process. */
export interface StoredDocument {
  /** Name of the stored file, often with a timestamp at its end. */
  dName?: string | null
  fileUrl?: string | null
  acPic?: string | null
}

/** Calls to find tasks, and for the actions on their cards. unconfirmed: the paths */
export const homeCalls = ({ tasks, reports }: Calls) => ({
  getTasks: reports.post<object, { list?: WorkshopTask[] | null; total?: number } | null>('/queryWorkOrderTaskListApp', quiet),
  /** Finds out what a code stands for. Code 700: the user has no permission. */
  readCode: reports.post<{ qrCode: string }, { type?: string | number; orderCode?: string } | null>('/scanCodeSearch', {
    specialRes: true,
    specialResCode: 700,
  }),
  getWorkshops: reports.get<void, { workshopCode: string; workshopDesc: string }[] | null>('/getWorkShop'),
  getProcesses: reports.get<void, { processCode: string; processName: string }[] | null>('/getOpselect'),
  /** Tasks of an order. `actionType` "3": the order is closed, and `msg` says so. */
  findTasks: tasks.post<
    { qrCode: string; produceWay: 'self' },
    { actionType?: string | number; detailList?: WorkshopTask[] | null } | null
  >('/getProcessTaskList'),
  finishTask: tasks.post<{ id: string; status: '2' }>('/setTaskFinish'),
  getApprovedDocuments: tasks.post<object, StoredDocument[] | null>('/getRouteOpDocumentListByStatus', quiet),
  getDocuments: tasks.post<{ orderCode: string; routeopcode: string }, StoredDocument[] | null>('/getRouteOpDocumentList', quiet),
})
