import { host, type Credentials } from '@/kit/device'
import { storage } from '@/kit/storage'

const key = 'rememberedAccount'

/**
 * What the user asked to be remembered. A password stands in the device's protected store only: where there is none, the
 * account is kept, and the browser offers to keep the password itself.
 */
export const remembered = {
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
