import { storage } from '@/kit/storage'
import { define, joinUrl } from './define'
import { currentUser, type UserInfo } from './userInfo'

const prefixes: Record<string, string> = { 3430: 'c', 3330: 'm', 3333: 'm', 3340: 'f', 3240: 'w', 2664: 'y' }

/** The industry of the signed-in tenant, on which paths and file addresses depend. It is read from the storage each time. */
export const $industryItem = {
  getUserInfo: () => storage.get<UserInfo>('userInfo') ?? '',
  getCode: (): string | undefined => {
    const code = storage.get<UserInfo>('userInfo')?.tenantVO?.industryItem
    return code == null ? undefined : String(code)
  },
  /** The letter before the module name in the service paths of an industry. */
  getPrefix: () => prefixes[$industryItem.getCode() ?? ''] ?? '',
  getFileUrl(base: string) {
    const lastSlash = base.lastIndexOf('/')
    const head = lastSlash < 0 ? '' : base.slice(0, lastSlash)
    const code = $industryItem.getCode()
    return [head, ...(code ? [code] : []), base.slice(lastSlash + 1)].join('/')
  },
}

/** Whether the tenant weighs its materials and counts them in small packets. */
export const weighsMaterials = () => currentUser().tenantVO?.subIndustryItem === 'B'

/** An address behind the gateway of the signed-in tenant, for transfers that do not go through `request`. */
export const tenantAddress = (path: string) => joinUrl(define.baseURL.gatewayApi, ($industryItem.getCode() ?? '') + path)
export const tenantGateway = () => tenantAddress(define.envIndex === 2 ? '/gatewayApi' : '')

export const createG3BaseURL = tenantGateway
