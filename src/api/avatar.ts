import { define, joinUrl } from './define'
import { portalFile } from './portalFile'
import type { UserInfo } from './userInfo'

export const noAvatar = '/static/image/user/001.png'

/** The address of the user's picture. Most records name a file of the portal, some a path of the older services. */
export function avatarUrl({ headIcon }: Partial<UserInfo>) {
  if (!headIcon) return noAvatar
  if (headIcon.includes('/')) return joinUrl(define.baseURL.api, headIcon)
  return portalFile(headIcon)
}
