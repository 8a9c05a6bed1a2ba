import { quiet, type Calls } from '../calls'
import type { WorkshopTask } from '../records'

/** A document that says how a process is worked. */
export interface StoredDocument {
  /** The name under which it was stored: often with the time at its end. */
  dName?: string | null
  fileUrl?: string | null
  acPic?: string | null
}

/** What finds a task, and what is done about it from its card. All of it is unconfirmed. */
export const homeCalls = ({ tasks, reports }: Calls) => ({
  getTasks: reports.post<object, { list?: WorkshopTask[] | null; total?: number } | null>('/queryWorkOrderTaskListApp', quiet),
  /** What a code stands for. 700: the user has nothing to do with it. */
  readCode: reports.post<{ qrCode: string }, { type?: string | number; orderCode?: string } | null>('/scanCodeSearch', {
    specialRes: true,
    specialResCode: 700,
  }),
  getWorkshops: reports.get<void, { workshopCode: string; workshopDesc: string }[] | null>('/getWorkShop'),
  getProcesses: reports.get<void, { processCode: string; processName: string }[] | null>('/getOpselect'),
  /** The tasks of an order. `actionType` "3": it is closed, and the reply says so. */
  findTasks: tasks.post<
    { qrCode: string; produceWay: 'self' },
    { actionType?: string | number; detailList?: WorkshopTask[] | null } | null
  >('/getProcessTaskList'),
  finishTask: tasks.post<{ id: string; status: '2' }>('/setTaskFinish'),
  getApprovedDocuments: tasks.post<object, StoredDocument[] | null>('/getRouteOpDocumentListByStatus', quiet),
  getDocuments: tasks.post<{ orderCode: string; routeopcode: string }, StoredDocument[] | null>('/getRouteOpDocumentList', quiet),
})
