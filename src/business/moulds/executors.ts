import { isSameUser, type UserInfo } from '@/api/userInfo'
import { isNull } from '@/utils/tool'
import type { Id, MouldPersonnel, SpotCheck, UpkeepOrder } from './records'

type User = Pick<Partial<UserInfo>, 'id' | 'userId' | 'businessManager'>

export const isManager = ({ businessManager }: User) => Number(businessManager) === 1
/** Services name a user by either of his ids. */
const isUser = (named: Id, { id, userId }: User) => isSameUser(named, id) || isSameUser(named, userId)

/** "1" waits, "2" done, "3" voided. Where the service does not say it, what has no result yet waits. */
export const checkState = ({ status, executorResult }: Partial<SpotCheck>) =>
  isNull(status) ? (isNull(executorResult) ? '1' : '2') : String(status)

/** A spot check waits for whoever it names, or for anybody. */
export const mayCheck = (check: Partial<SpotCheck>, user: User) =>
  checkState(check) === '1' && (!check.executorUser || isUser(check.executorUser, user))

/** The ids of those who look after the moulds. */
export const personnelOf = (entries: MouldPersonnel[]) =>
  entries.flatMap(({ relatedPersonnel }) =>
    String(relatedPersonnel ?? '')
      .split(',')
      .filter(Boolean),
  )

/**
 * `personnel`: who alone does it, beside business managers. Nobody named: anybody. Where the service leaves out the state, what has no
 * result yet waits.
 */
export const mayKeepUp = (order: Pick<UpkeepOrder, 'maintainStatus' | 'maintainResult'>, user: User, personnel?: Id[]) =>
  (isNull(order.maintainStatus) ? isNull(order.maintainResult) : String(order.maintainStatus) === '2') &&
  (!personnel?.length || isManager(user) || personnel.some(id => isUser(id, user)))
