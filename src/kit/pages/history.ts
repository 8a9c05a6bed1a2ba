/**
 * The browser's history as a row of entries, numbered from the first page of the app. Only this file uses it: it tells the moves
 * of the app from those of the user with the phone's back key.
 *
 * Below the first page there is one more entry, the way out, so that the back key can close a popup there, too.
 */
export const wayOut = -1
const session = Math.random().toString(36).slice(2)
let currentEntry = wayOut
let onArrival: (() => void) | undefined
let userMoveHandler: (to: number) => void = () => {}

const state = (at: number) => ({ session, at })

function handlePopState(event: PopStateEvent) {
  const entry = event.state as { session: string; at: number } | null
  // An address typed by hand creates its own entry: the app starts again with it.
  if (!entry) return location.reload()
  // Entries of an earlier start are below the first page, so they lead out as well.
  const to = entry.session === session ? entry.at : wayOut
  currentEntry = to
  if (onArrival) onArrival()
  else userMoveHandler(to)
}

/** Starts the row with the current entry. */
export function startHistory(address: string, onUserMove: (to: number) => void) {
  userMoveHandler = onUserMove
  currentEntry = wayOut
  rewrite(address)
  push(address)
  window.addEventListener('popstate', handlePopState)
}

export function push(address: string) {
  currentEntry += 1
  history.pushState(state(currentEntry), '', `#${address}`)
}

/** Leaves the app for the page that the browser showed before. Does nothing if there is none. */
export const leaveApp = () => history.back()

export function rewrite(address: string) {
  history.replaceState(state(currentEntry), '', `#${address}`)
}

function go(to: number): Promise<void> {
  if (to === currentEntry) return Promise.resolve()
  return new Promise(resolve => {
    let correctionTimer: ReturnType<typeof setTimeout>
    const end = () => {
      clearTimeout(timeout)
      clearTimeout(correctionTimer)
      onArrival = undefined
      currentEntry = to
      resolve()
    }
    // Some web views never report the end of a move.
    const timeout = setTimeout(end, 1000)
    onArrival = () => {
      clearTimeout(correctionTimer)
      if (currentEntry === to) end()
      // The user has moved meanwhile, and the browser may have dropped the move of the app. Once no further event comes, the app
      // moves on from there.
      else correctionTimer = setTimeout(() => history.go(to - currentEntry), 50)
    }
    history.go(to - currentEntry)
  })
}

let lastMove: Promise<void> = Promise.resolve()

/** Goes to another entry after all earlier moves have ended. */
export const travel = (to: number) => (lastMove = lastMove.then(() => go(to)))
