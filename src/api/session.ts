import { Refused } from '@/kit/refused'
import { storage } from '@/kit/storage'
import { currentUser, isSameUser, shownUser } from './userInfo'

let onEnd: () => void = () => {}
let onAnotherUser: () => void = () => {}

/** What the app does when the backend no longer knows the session: it asks the user to sign in again. */
export function whenSessionEnds(handler: () => void) {
  onEnd = handler
}

/** What the app does when it finds that another window has signed out, or signed in somebody else. */
export function whenUserChanges(handler: () => void) {
  onAnotherUser = handler
}

const ticketNow = () => storage.get<string>('st-flag')

/** The session that a call is sent in. When the answer comes, it may have ended or be another one. */
export function openSession() {
  const { userId } = shownUser.value
  const ticket = ticketNow()
  const session = {
    /** Nothing may be sent for another user, and no answer reaches one. */
    check() {
      if (isSameUser(currentUser().userId, userId)) return
      onAnotherUser()
      throw new Refused('登录帐号已变更', 401)
    },
    /** The backend no longer knows it. False: the user has signed in again since the call was sent. */
    end(): boolean {
      // Another window may have found out first: then there is none.
      const isOver = [ticket, undefined].includes(ticketNow())
      if (isOver) onEnd()
      return isOver
    },
  }
  session.check()
  return session
}
