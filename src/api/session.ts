import { ReportedError } from '@/kit/reportedError'
import { storage } from '@/kit/storage'
import { currentUser, isSameUser, shownUser } from './userInfo'

let endHandler: () => void = () => {}
let userChangeHandler: () => void = () => {}

/** Sets what the app does when the backend no longer knows the session: it asks the user to sign in again. */
export function whenSessionEnds(handler: () => void) {
  endHandler = handler
}

/** Sets what the app does when another window has signed out, or signed in another user. */
export function whenUserChanges(handler: () => void) {
  userChangeHandler = handler
}

const currentTicket = () => storage.get<string>('st-flag')

/** The session in which a call is sent. When the answer comes, it may have ended or been replaced. */
export function openSession() {
  const { userId } = shownUser.value
  const ticket = currentTicket()
  const session = {
    /**
     * Throws if another user has signed in meanwhile: nothing may be sent for them, and they must not get the answers of the
     * previous one.
     */
    check() {
      if (isSameUser(currentUser().userId, userId)) return
      userChangeHandler()
      throw new ReportedError('登录帐号已变更', 401)
    },
    /**
     * Called when the backend no longer knows the session. Returns false if the user has signed in again since the call was sent.
     */
    end(): boolean {
      // Another window may have noticed it first: then there is no ticket any more.
      const isOver = [ticket, undefined].includes(currentTicket())
      if (isOver) endHandler()
      return isOver
    },
  }
  session.check()
  return session
}
