import { pageLink, type PageLink } from '@/kit/pages/link'
import type { InspectionKind } from './kinds'
import type { Material } from './service'

// Addresses are written as seen from a list, such as "fqc/index", and from its neighbours.

/** The same page as seen from one folder deeper, such as from "fqc/detailEdit/index". */
export const fromForm = <Given extends object, Answer>(link: PageLink<Given, Answer>): PageLink<Given, Answer> => ({
  ...link,
  address: `../${link.address}`,
})

// Purchasing opens it too.
export { taskForm } from '@/components/links'

/** The items of a task, or of one of its time slots; "true" and "Y" let the user change them. */
export const checkItems = pageLink<{ taskCheckoutId: string; isEdit?: string }>('./detailEdit/checkListPage', '', {
  taskCheckoutId: true,
})
export const slotItems = pageLink<{ taskId: string; taskSubId: string; isEdit?: string }>('./detailEdit/checkListPage', '', {
  taskId: true,
  taskSubId: true,
})

/** An item and where it stands in its list. */
export interface ItemPlace {
  id: string
  nowIndedx: number | string
  prIdList?: { id: string }[]
}
/** The samples of an item, with the way to its neighbours. `isEdit`: as in the list from which it was opened. */
export const itemSamples = pageLink<{ param: ItemPlace; isEdit?: string; range?: string; taskSubId?: string }>(
  './detailBatch',
  '',
  { param: true },
)

/** Writes a task by hand. */
export const newTask = pageLink<{ type: InspectionKind }>('../addTask/index', '', { type: true }) // unconfirmed

export const newSlot = pageLink<{ taskCheckoutId: string }>('../ipqc/addCheckTime/index', '', { taskCheckoutId: true })

/** A result entered as totals. Without a time slot it is that of the task. */
export const simpleFill = pageLink<{ type: InspectionKind; id: string; taskSubId?: string; isEdit?: string }>(
  '../simpleFill/index',
  '',
  { type: true, id: true },
)

export interface ApprovalRoute {
  type: InspectionKind
  id: string
  /** Opened from a list, to which it goes back. */
  islist?: 1
  /** 1: the samples are approved, not the totals. */
  fromType?: 1
  /** From the simple fill: its defects by level. */
  defectLevelCount?: Record<string, number>
}
export const approvalLaunch = pageLink<ApprovalRoute>('../approval/index', '', { type: true, id: true })

/** A material to inspect. The older service asks for the `performType` of the check in place of its scenario. */
export const inspectedMaterial = pageLink<{ businessScenario?: string; performType?: string }, Material>(
  '../materialPage/index',
  'getSelectItem',
)
export type MaterialFields = Record<'itemName' | 'itemCode' | 'itemSpec', string>
export const materialFilter = pageLink<object, MaterialFields>('./search-more', 'searchFrom')

/** The production tasks of an order, or all that are under way; one of them is picked to be inspected. */
export const workToInspect = pageLink<{ code?: string; businessScenario?: number }, { productionOrderCode: string }>(
  '../scanCheck/index',
  'OnCheckTask',
)
