import { isSameUser, type UserInfo } from '@/api/userInfo'
import { isNull } from '@/utils/tool'
import type { Id, MouldPersonnel, SpotCheck, UpkeepOrder } from './records'

type User = Pick<Partial<UserInfo>, 'id' | 'userId' | 'businessManager'>

export const isManager = ({ businessManager }: User) => Number(businessManager) === 1
/** Whether a reference is one of the user's two ids. Services use either of them. */
const isUser = (reference: Id, { id, userId }: User) => isSameUser(reference, id) || isSameUser(reference, userId)

/** State of a check: "1" open, "2" finished, "3" voided. Without a `status`, it is open until it has a result. */
export const checkState = ({ status, executorResult }: Partial<SpotCheck>) =>
  isNull(status) ? (isNull(executorResult) ? '1' : '2') : String(status)

/** Whether the user can carry out a check. If it is assigned to a user, nobody else can. */
export const canCheck = (check: Partial<SpotCheck>, user: User) =>
  checkState(check) === '1' && (!check.executorUser || isUser(check.executorUser, user))

/** Ids of the mould personnel. */
export const personnelOf = (entries: MouldPersonnel[]) =>
  entries.flatMap(({ relatedPersonnel }) =>
    String(relatedPersonnel ?? '')
      .split(',')
      .filter(Boolean),
  )

/**
 * Whether the user can carry out an upkeep. `personnel`: ids of the users who can, besides business managers. Empty if all users
 * can. Without a `maintainStatus`, an upkeep is open until it has a result.
 */
export const canDoUpkeep = (order: Pick<UpkeepOrder, 'maintainStatus' | 'maintainResult'>, user: User, personnel?: Id[]) =>
  (isNull(order.maintainStatus) ? isNull(order.maintainResult) : String(order.maintainStatus) === '2') &&
  (!personnel?.length || isManager(user) || personnel.some(id => isUser(id, user)))
