import { pageLink } from '@/kit/pages/link'

interface Given {
  checkTaskNo: string
}

/** Page of a full inspection with its result. */
export const checkTask = pageLink<Given>('./detail', '', { checkTaskNo: true })
/** Page to enter the result of a full inspection. */
export const checkEntry = pageLink<Given>('./check', '', { checkTaskNo: true })
