import { computed, ref } from 'vue'
import { storage } from '@/kit/storage'
import * as account from './account'
import { refusal } from './request'
import { currentUser, isSameUser, shownUser, type UserInfo } from './userInfo'

/** The user's unread messages. */
const badgeNum = ref(0)

const tickets = ['token', 'st-flag', 'tgt-flag']
/** These go in any case, also where a build wrote them that did not yet note its keys. */
const ofTheUser = ['userInfo', 'userWarehouse']
/** What belongs to the device and not to its user. The next one may go on with what this one has sent without an answer. */
const ofTheDevice = ['launchFlag', 'dversion', 'authBtns', 'rememberedAccount', 'doubtfulBookings', 'batchesFedAhead']

function keep(userInfo: UserInfo) {
  shownUser.value = userInfo
  storage.set('userInfo', userInfo)
  return userInfo
}

/** The user's record; during a sign-in with the ticket that it has just been given. */
export async function findUser(
  query: { userCode: string; tenantId: string },
  header?: Record<string, string>,
): Promise<UserInfo> {
  const { data } = await account.getUserDetail(query, header)
  if (!data) throw refusal('获取用户信息失败，请重新登录。')
  return { ...data, userId: data.id, userAccount: data.account, userName: data.realName }
}

/** Who is signed in. The same state stands in storage, where services read it and where it outlives the app. */
export const user = {
  userInfo: computed(() => shownUser.value),
  badgeNum: computed(() => badgeNum.value),
  setBadgeNum: (count: number) => (badgeNum.value = count),

  getUserDetail: async (query: { userCode: string; tenantId: string }) => keep(await findUser(query)),
  getCurrentUser: async () => keep((await account.getCurrentUser()).data),

  /** Changes fields of the stored record that the backend has taken already. */
  change: (fields: Partial<UserInfo>) => keep({ ...(shownUser.value as UserInfo), ...fields }),

  /**
   * Signs in with what the services gave, by the keys that it is stored under. Another user finds nothing of the one before.
   * The record comes last: until then no window sends anything with the new tickets.
   */
  enter(userInfo: UserInfo, granted: Record<string, unknown>) {
    if (!isSameUser(userInfo.userId, currentUser().userId)) user.resetToken()
    for (const key of Object.keys(granted)) storage.set(key, granted[key])
    keep(userInfo)
  },

  /** Works on for whoever the store says is signed in. */
  follow: () => (shownUser.value = currentUser()),

  /** Clears this device at once, also without a network, and ends the ticket on the server after that. */
  async logout() {
    const ticket = storage.get<string>('tgt-flag')
    user.resetToken()
    if (ticket) await account.loginOut(ticket)
  },

  /** The session is over, but the same user may go on with a new one. */
  expire: () => tickets.forEach(storage.remove),

  /** Leaves nothing of the user on the device. */
  resetToken() {
    user.expire()
    ofTheUser.forEach(storage.remove)
    storage.clear(ofTheDevice)
    shownUser.value = {}
    badgeNum.value = 0
  },
}
