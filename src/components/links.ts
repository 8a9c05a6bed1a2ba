import { pageLink } from '@/kit/pages/link'

// Links from one trade to pages of another. They carry ids, no records. The addresses are relative to the lists of the trade that
// owns the page. Other trades pass the address in their edition along with the link.

/** Page of an inspection with its result. `isEdit`: "true" to fill it in, "false" to read it. */
export const taskForm = pageLink<{ id: string; isEdit?: string; performType?: string }>('./detailEdit/index', '', { id: true })

/** Page of a production task, to read or to start it. `code`: code of the task. */
export const productionTask = pageLink<{ code: string; type: 'detail' | 'start'; workshopCode?: string }>(
  '../../kzrmme/productionReport/taskDetailInfo',
  '',
  { code: true, type: true },
)
