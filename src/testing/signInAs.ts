import { accounts } from '@backend/accounts'
import { passwordDigest } from '@/api/digest'
import { signIn } from '@/api/signIn'
import { user } from '@/api/user'

export type Account = (typeof accounts)[number]['account']

/** Signs in as somebody whom the embedded backend knows: it answers nobody else. */
export const signInAs = (account: Account = 'standard') =>
  signIn({ account, password: passwordDigest(accounts.find(known => known.account === account)!.password) })

/** Leaves nothing on the device for the next test. */
export function forgetUser() {
  user.resetToken()
  localStorage.clear()
}
