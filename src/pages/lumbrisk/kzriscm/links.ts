import { pageLink } from '@/kit/pages/link'
import type { KnownProblem, Place, Worker } from './records'

export const safetyCheck = pageLink<{ id: string }>('./detail', '', { id: true })

export interface PlaceWish {
  /** Who asks: "1" the list of safety checks, "3" one of them. */
  pageType: string
  facCode?: string
  recordId?: string
}
/** The place that is checked next. */
export const nextPlace = (pageType: string) =>
  pageLink<PlaceWish, (PlaceWish & Place)[]>('./select_address', `chooseAddressEmit${pageType}`, { pageType: true })
export const placeForList = nextPlace('1')

export const knownProblem = pageLink<object, KnownProblem[]>('./select_issue', 'addSafeChooseEmit')

/** With a `type` any number of people, else one. */
export const workers = pageLink<{ type?: string }, { type: boolean; list: Worker[] }>(
  '/pages/lumbrisk/kzriscm/components/selectUserList',
  'addUserChooseEmit',
)
