import { host, type Credentials } from '@/kit/device'
import { storage } from '@/kit/storage'

const key = 'rememberedAccount'

/**
 * Credentials that the user asked to remember. The password is only kept in the protected store of the device. Without such a
 * store, only the account is remembered, and the browser offers to save the password.
 */
export const rememberedCredentials = {
  async load(): Promise<Credentials | undefined> {
    if (host.credentials) return host.credentials.load()
    const account = storage.get<string>(key)
    return account ? { account, password: '' } : undefined
  },
  async save(credentials: Credentials) {
    if (host.credentials) await host.credentials.save(credentials)
    else storage.set(key, credentials.account)
  },
  async forget() {
    await host.credentials?.clear()
    storage.remove(key)
  },
}
