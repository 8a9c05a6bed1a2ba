import { computed, ref } from 'vue'
import { storage } from '@/kit/storage'
import * as account from './account'
import { reportedError } from './request'
import { currentUser, isSameUser, shownUser, type UserInfo } from './userInfo'

/** Number of the user's unread messages. */
const badgeNum = ref(0)

const ticketKeys = ['token', 'st-flag', 'tgt-flag']
/** Keys that are always removed, also if they were written by an older build, which did not record its keys. */
const userKeys = ['userInfo', 'userWarehouse']
/**
 * Keys that stay on the device when the user signs out. The next user may go on with what this one has sent without getting an
 * answer.
 */
const deviceKeys = ['launchFlag', 'dversion', 'authBtns', 'rememberedAccount', 'doubtfulBookings', 'batchesFedAhead']

function saveUser(userInfo: UserInfo) {
  shownUser.value = userInfo
  storage.set('userInfo', userInfo)
  return userInfo
}

/** Loads the record of a user. During a sign-in, `header` has the new ticket. */
export async function findUser(
  query: { userCode: string; tenantId: string },
  header?: Record<string, string>,
): Promise<UserInfo> {
  const { data } = await account.getUserDetail(query, header)
  if (!data) throw reportedError('获取用户信息失败，请重新登录。')
  return { ...data, userId: data.id, userAccount: data.account, userName: data.realName }
}

/** The signed-in user. The storage has the same state: services read it there, and it outlives the app. */
export const user = {
  userInfo: computed(() => shownUser.value),
  badgeNum: computed(() => badgeNum.value),
  setBadgeNum: (count: number) => (badgeNum.value = count),

  getUserDetail: async (query: { userCode: string; tenantId: string }) => saveUser(await findUser(query)),
  getCurrentUser: async () => saveUser((await account.getCurrentUser()).data),

  /** Changes fields of the stored record after the backend has saved them. */
  change: (fields: Partial<UserInfo>) => saveUser({ ...(shownUser.value as UserInfo), ...fields }),

  /**
   * Signs in with the values that the services have granted, by their storage keys. If the user changes, the data of the previous
   * one is removed. The user record is stored last: until then no window sends anything with the new tickets.
   */
  enter(userInfo: UserInfo, granted: Record<string, unknown>) {
    if (!isSameUser(userInfo.userId, currentUser().userId)) user.resetToken()
    for (const key of Object.keys(granted)) storage.set(key, granted[key])
    saveUser(userInfo)
  },

  /** Switches this window to the user that is signed in according to the storage. */
  follow: () => (shownUser.value = currentUser()),

  /** Clears the device at once, also without a network, and then ends the ticket on the server. */
  async logout() {
    const ticket = storage.get<string>('tgt-flag')
    user.resetToken()
    if (ticket) await account.loginOut(ticket)
  },

  /** Ends the session. The same user may continue with a new one. */
  expire: () => ticketKeys.forEach(storage.remove),

  /** Removes all data of the user from the device. */
  resetToken() {
    user.expire()
    userKeys.forEach(storage.remove)
    storage.clear(deviceKeys)
    shownUser.value = {}
    badgeNum.value = 0
  },
}
