import { pageLink } from '@/kit/pages/link'

// Ways that lead from one trade to a page of another. They carry ids, no records. Addresses are written as the trade's own lists see
// them; another trade names the folder of its edition beside the link.

/** An inspection with its result. `isEdit`: "true" to fill it in, "false" to read it. */
export const taskForm = pageLink<{ id: string; isEdit?: string; performType?: string }>('./detailEdit/index', '', { id: true })

/** A task of production, to be read or to be started. `code`: that of the task. */
export const productionTask = pageLink<{ code: string; type: 'detail' | 'start'; workshopCode?: string }>(
  '../../kzrmme/productionReport/taskDetailInfo',
  '',
  { code: true, type: true },
)
