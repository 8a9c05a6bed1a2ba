import { accounts } from '@backend/accounts'
import { passwordDigest } from '@/api/digest'
import { signIn } from '@/api/signIn'
import { user } from '@/api/user'

export type Account = (typeof accounts)[number]['account']

/** Signs in with an account of the embedded backend, which accepts no other. */
export const signInAs = (account: Account = 'standard') =>
  signIn({ account, password: passwordDigest(accounts.find(entry => entry.account === account)!.password) })

/** Removes all stored data before the next test. */
export function forgetUser() {
  user.resetToken()
  localStorage.clear()
}
