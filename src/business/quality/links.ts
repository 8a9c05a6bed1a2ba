import { pageLink, type PageLink } from '@/kit/pages/link'
import type { InspectionKind } from './kinds'
import type { Material } from './service'

// Addresses are relative to a list, such as "fqc/index", and to other pages in the same folder.

/** Adapts a link for pages that are one folder deeper, such as "fqc/detailEdit/index". */
export const fromForm = <Fields extends object, Answer>(link: PageLink<Fields, Answer>): PageLink<Fields, Answer> => ({
  ...link,
  address: `../${link.address}`,
})

// Shared with purchasing, which also opens task forms.
export { taskForm } from '@/components/links'

/**
 * Check items of a task, or of one of its time slots. `isEdit`: "true" for a task, "Y" for a slot, if the user can change them.
 */
export const checkItems = pageLink<{ taskCheckoutId: string; isEdit?: string }>('./detailEdit/checkListPage', '', {
  taskCheckoutId: true,
})
export const slotItems = pageLink<{ taskId: string; taskSubId: string; isEdit?: string }>('./detailEdit/checkListPage', '', {
  taskId: true,
  taskSubId: true,
})

/** An item and its position in the list from which it was opened. */
export interface ItemPlace {
  id: string
  nowIndedx: number | string
  prIdList?: { id: string }[]
}
/** Samples of an item, with buttons for the previous and the next item. `isEdit` is passed on from the list of items. */
export const itemSamples = pageLink<{ param: ItemPlace; isEdit?: string; range?: string; taskSubId?: string }>(
  './detailBatch',
  '',
  { param: true },
)

/** Creates a task by hand. */
export const newTask = pageLink<{ type: InspectionKind }>('../addTask/index', '', { type: true }) // unconfirmed: the address

export const newSlot = pageLink<{ taskCheckoutId: string }>('../ipqc/addCheckTime/index', '', { taskCheckoutId: true })

/** Result entered as totals: of a time slot, or of the task if no slot is given. */
export const simpleFill = pageLink<{ type: InspectionKind; id: string; taskSubId?: string; isEdit?: string }>(
  '../simpleFill/index',
  '',
  { type: true, id: true },
)

export interface ApprovalRoute {
  type: InspectionKind
  id: string
  /** 1 if opened from a list, to which the launch page then returns. */
  islist?: 1
  /** 1 if the samples are approved, not the totals. */
  fromType?: 1
  /** Number of defects by level, as counted in the simple fill. */
  defectLevelCount?: Record<string, number>
}
export const approvalLaunch = pageLink<ApprovalRoute>('../approval/index', '', { type: true, id: true })

/** Picks a material to inspect. The older service needs a `performType` instead of a scenario. */
export const inspectedMaterial = pageLink<{ businessScenario?: string; performType?: string }, Material>(
  '../materialPage/index',
  'getSelectItem',
)
export type MaterialFields = Record<'itemName' | 'itemCode' | 'itemSpec', string>
export const materialFilter = pageLink<object, MaterialFields>('./search-more', 'searchFrom')

/** Picks a production task to inspect: of one order, or of all that are in progress. */
export const workToInspect = pageLink<{ code?: string; businessScenario?: number }, { productionOrderCode: string }>(
  '../scanCheck/index',
  'OnCheckTask',
)
