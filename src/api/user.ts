import { computed, reactive } from 'vue'
import { storage } from '@/kit/storage'
import { Refused } from '@/kit/refused'
import * as account from './account'
import { refusal } from './request'
import type { UserInfo } from './userInfo'

const state = reactive({
  token: storage.get<string>('token') ?? '',
  userInfo: storage.get<UserInfo>('userInfo') ?? ({} as Partial<UserInfo>),
  /** The user's unread messages. */
  badgeNum: 0,
})

function keep(userInfo: UserInfo) {
  state.userInfo = userInfo
  storage.set('userInfo', userInfo)
  return userInfo
}

/** Who is signed in. The same state stands in storage, where services read it and where it outlives the app. */
export const user = {
  token: computed(() => state.token),
  userInfo: computed(() => state.userInfo),
  badgeNum: computed(() => state.badgeNum),
  setBadgeNum: (count: number) => (state.badgeNum = count),

  async getUserToken(form: account.SignInForm) {
    const { data } = await account.getUserToken(form)
    state.token = data.token
    storage.set('token', data.token)
    return data.token
  },

  async getUserDetail(query: { userCode: string; tenantId: string }) {
    const { data } = await account.getUserDetail(query)
    if (!data) throw refusal('获取用户信息失败，请重新登录。')
    return keep({ ...data, userId: data.id, userAccount: data.account, userName: data.realName })
  },

  getCurrentUser: async () => keep((await account.getCurrentUser()).data),

  /** Changes fields of the stored record that the backend has taken already. */
  change: (fields: Partial<UserInfo>) => keep({ ...(state.userInfo as UserInfo), ...fields }),

  /** Ends the ticket on the server. Any answer signs out, since a refused ticket is no longer worth anything. */
  async logout() {
    const ticket = storage.get<string>('tgt-flag')
    if (ticket)
      await account.loginOut(ticket).catch(error => {
        if (!(error instanceof Refused) || error.code === undefined) throw error
      })
    user.resetToken()
  },

  resetToken() {
    Object.assign(state, { token: '', userInfo: {}, badgeNum: 0 })
    for (const key of ['token', 'userInfo', 'st-flag', 'tgt-flag', 'userWarehouse']) storage.remove(key)
  },
}
