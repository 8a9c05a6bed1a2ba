import { shallowRef } from 'vue'
import { storage } from '@/kit/storage'

/** The signed-in user as the permission service describes them. */
export interface UserInfo {
  id: string
  userId: string
  account: string
  userAccount: string
  realName: string
  userName: string
  /** The tenant. */
  ecid: string
  headIcon?: string
  mobilePhone?: string
  email?: string
  gender?: string | number
  certificatesNumber?: string
  postalAddress?: string
  lastLogTime?: string
  roleName?: string
  roleCode?: string
  organizeName?: string
  jobCard?: string
  repWorkAccount?: string
  repWorkName?: string
  businessManager?: number
  organizeVO?: { fullName?: string }
  tenantVO?: { industryItem?: string; subIndustryItem?: string }
}

/** The signed-in user's record; empty when nobody is signed in. */
export const currentUser = (): Partial<UserInfo> => storage.get<UserInfo>('userInfo') ?? {}

type UserId = string | number | null

/**
 * Whether two ids are those of the same user: they come as numbers or as digits. Two missing ids are the same, since calls are
 * also sent before the sign-in.
 */
export const isSameUser = (one?: UserId, other?: UserId) => String(one ?? '') === String(other ?? '')

/**
 * The user whose pages this window shows. All windows of a device share the storage, so another one may have changed the user
 * since.
 */
export const shownUser = shallowRef(currentUser())
export const isAnotherUser = () => !isSameUser(currentUser().userId, shownUser.value.userId)
