import { pageLink } from '@/kit/pages/link'

interface CheckTaskQuery {
  checkTaskNo: string
}

/** Page of a full inspection with its result. */
export const checkTask = pageLink<CheckTaskQuery>('./detail', '', { checkTaskNo: true })
/** Page to enter the result of a full inspection. */
export const checkEntry = pageLink<CheckTaskQuery>('./check', '', { checkTaskNo: true })
