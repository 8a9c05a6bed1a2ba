import { pageLink } from '@/kit/pages/link'

interface Given {
  checkTaskNo: string
}

/** A full inspection with its result. */
export const checkTask = pageLink<Given>('./detail', '', { checkTaskNo: true })
/** To enter what came of it. */
export const checkEntry = pageLink<Given>('./check', '', { checkTaskNo: true })
