import type { RequestOptions } from './request'

let onEnd: () => void = () => {}

/** What the app does when the backend no longer knows the session: it asks the user to sign in again. */
export function whenSessionEnds(handler: () => void) {
  onEnd = handler
}

let signingIn = false

/** Until a sign-in is complete, there is no session that could end. */
export async function startSession(signIn: () => Promise<void>) {
  signingIn = true
  try {
    await signIn()
  } finally {
    signingIn = false
  }
}

const signInCalls = /\/sso\/v1\/tickets|\/api\/oauth\/Login|\/api\/Saas\//

/** Whether a refused call means that the session ended. */
export function sessionEnded({ url }: RequestOptions) {
  if (signingIn || signInCalls.test(url)) return false
  onEnd()
  return true
}
