import { pageLink } from '@/kit/pages/link'
import type { KnownProblem, Place, Worker } from './records'

export const safetyCheck = pageLink<{ id: string }>('./detail', '', { id: true })

export interface PlaceSelection {
  /** Page that opens the selection: "1" for the list of safety checks, "3" for the details of a check. */
  pageType: string
  facCode?: string
  recordId?: string
}
/** Page for selecting the next place to check. */
export const nextPlace = (pageType: string) =>
  pageLink<PlaceSelection, (PlaceSelection & Place)[]>('./select_address', `chooseAddressEmit${pageType}`, { pageType: true })
export const placeForList = nextPlace('1')

export const knownProblem = pageLink<object, KnownProblem[]>('./select_issue', 'addSafeChooseEmit')

/** Page for selecting workers: several with a `type`, otherwise one. */
export const workers = pageLink<{ type?: string }, { type: boolean; list: Worker[] }>(
  '/pages/lumbrisk/kzriscm/components/selectUserList',
  'addUserChooseEmit',
)
