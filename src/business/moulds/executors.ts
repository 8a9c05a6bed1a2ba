import { isSameUser, type UserInfo } from '@/api/userInfo'
import type { Id, MouldPersonnel, SpotCheck, UpkeepOrder } from './records'

type User = Pick<Partial<UserInfo>, 'id' | 'userId' | 'businessManager'>

export const isManager = ({ businessManager }: User) => Number(businessManager) === 1
/** Services name a user by either of his ids. */
const isUser = (named: Id, { id, userId }: User) => isSameUser(named, id) || isSameUser(named, userId)

/** A spot check waits for whoever it names, or for anybody. */
export const mayCheck = ({ status, executorUser }: Pick<SpotCheck, 'status' | 'executorUser'>, user: User) =>
  String(status) === '1' && (!executorUser || isUser(executorUser, user))

/** The ids of those who look after the moulds. */
export const personnelOf = (entries: MouldPersonnel[]) =>
  entries.flatMap(({ relatedPersonnel }) =>
    String(relatedPersonnel ?? '')
      .split(',')
      .filter(Boolean),
  )

/** `personnel`: who alone does it, beside business managers. Nobody named: anybody. */
export const mayKeepUp = ({ maintainStatus }: Pick<UpkeepOrder, 'maintainStatus'>, user: User, personnel?: Id[]) =>
  String(maintainStatus) === '2' && (!personnel?.length || isManager(user) || personnel.some(id => isUser(id, user)))
