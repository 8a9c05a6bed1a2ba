/*
 * Puts together the client that the pages of a task use to talk to the backend. The base path is
 * turned into a set of endpoint groups once, and each factory builds its own calls from that set.
 * The results are spread into one flat object, so a page calls shared functions and those of a
 * single topic in the same way.
 */
import type { PrintTemplate } from '@/components/printing/usePrintDocument'
import type { Storage, Worker } from '../records'
import { workshopEndpoints, quiet, type Calls, type OfTask } from './calls'
import { deviceCalls } from './devices/service'
import { feedingCalls } from './feeding/service'
import { homeCalls } from './home/service'
import { inspectionCalls } from './inspections/service'
import { parameterCalls } from './parameters/service'
import type { ProcessSwitches, ProductionSettings, WorkshopTask } from './records'
import { recordCalls } from './reported/service'
import { reportCalls } from './report/service'

/** Calls shared by the pages of a task. */
const sharedCalls = ({ basic, system, tasks, reports, workers }: Calls) => ({
  getSettings: system.get<void, ProductionSettings | null>('/query', quiet),
  getSwitches: system.post<{ processCode?: string; productionOrderCode: string }, ProcessSwitches | null>(
    '/queryProcessSystem',
    quiet,
  ),
  getShifts: basic.get<void, { shiftName: string }[] | null>('/queryShiftList', quiet),
  /** Workers of all workshops, or of a process, with keys of the form "code#name". */
  getWorkers: workers.post<{ workShopCode?: string; processCode?: string; allUser: 1 }, Record<string, Worker[] | null> | null>(
    '/queryReportUserList',
    quiet,
  ),
  getPrintTemplates: tasks.post<{ scenesMark: string }, PrintTemplate[] | null>('/queryPrintTemplate'),
  // unconfirmed: the paths below
  getTask: tasks.post<OfTask, WorkshopTask | null>('/getTaskDetail'),
  startTask: tasks.post<{ code: string }>('/setTaskStart'),
  getStorages: reports.get<void, Storage[] | null>('/getStorageCategoryList', quiet),
  getDevices: reports.post<
    { workShopCode?: string; orderCode?: string; productionOrderCode?: string },
    { itemCode: string; itemName?: string }[] | null
  >('/getDeviceList', quiet),
})

/** Creates the client of an edition whose tasks are worked on a page with tabs. */
export function createWorkshopService(base: string) {
  // Each factory gets the same `calls`, hence the same base. The spreads below share one
  // namespace: if two groups had a call of the same name, the later one would silently replace the
  // earlier, so a new call needs a name that is unique across them.
  const calls = workshopEndpoints(base)
  return {
    ...sharedCalls(calls),
    ...homeCalls(calls),
    ...deviceCalls(calls),
    ...parameterCalls(calls),
    ...inspectionCalls(calls),
    ...feedingCalls(calls),
    ...reportCalls(calls),
    ...recordCalls(calls),
  }
}
/**
 * Derived from the factory, so a call added to a group appears here without a second declaration.
 */
export type WorkshopService = ReturnType<typeof createWorkshopService>
