import { storage } from '@/kit/storage'
import { endpoints } from './request'

const gateway = endpoints('', 'gatewayApi')

export interface MenuButtonPermission {
  enCode: string
  buttonPerm?: { enCode: string }[]
}

/** An application of the tenant that the user may open. */
export interface AppMenuEntry {
  appMobile: string
  version: string
  appType: string
  sortCode: number
  fullName: string
  shortname?: string
  enCode?: string
}

/** A link to a screen: the server decides which screens a user works with. */
export interface AppHyperlink {
  type: string
  appProp: string
  appMobile: string
  fullName: string
  appUrl: string
  bg?: string
}

export interface AppMenuChild extends MenuButtonPermission {
  id: string
  fullName: string
  type: number
  urlAddress?: string
  moduleId?: string
}

export interface AppMenuGroup {
  fullName: string
  children?: AppMenuChild[]
}

export const getPermissionSystem = gateway.post<{ infoCode?: string }, AppMenuEntry[]>('/upc/queryPermissionSystem')
export const getHyperlinksList = gateway.post<{ sign: string }, AppHyperlink[]>('/upc/queryHyperlinksList')
export const getMenuList = (query: { userId?: string }, header?: Record<string, string>) =>
  gateway.post<typeof query, AppMenuGroup[]>('/upc/queryAppMenu', { header })(query)

/** The user's menus with their permissions at the time of the sign-in. */
export const menus = () => {
  const stored = storage.get<MenuButtonPermission[]>('authBtns')
  return Array.isArray(stored) ? stored : []
}
const hasButton = (menu: MenuButtonPermission | undefined, button: string) =>
  !!menu?.buttonPerm?.some(({ enCode }) => String(enCode) === String(button))

/** Whether the user may use the button of the menu. */
export const getBtnAuth = (menu: string, button: string) =>
  hasButton(
    menus().find(({ enCode }) => String(enCode) === String(menu)),
    button,
  )

/** Whether any of the user's menus has the button. */
export const checkBtnPermission = (button: string) => menus().some(menu => hasButton(menu, button))
