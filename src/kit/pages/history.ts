/**
 * The browser's history as a row of entries that are numbered from the app's first page. Only this file talks to it: it
 * tells a move that the app made from one that the user made with the phone's back key.
 *
 * Below the first page lies an entry of its own, the way out, so that the back key can close a popup there too.
 */
export const wayOut = -1
const session = Math.random().toString(36).slice(2)
let here = wayOut
let arrived: (() => void) | undefined
let userMoved: (to: number) => void = () => {}

const state = (at: number) => ({ session, at })

function moved(event: PopStateEvent) {
  const entry = event.state as { session: string; at: number } | null
  // An address typed by hand makes an entry of its own: the app starts again with it.
  if (!entry) return location.reload()
  // Entries of an earlier start lie before the first page: they lead out as well.
  const to = entry.session === session ? entry.at : wayOut
  here = to
  if (arrived) arrived()
  else userMoved(to)
}

/** Starts the row in the place of the current entry. */
export function startHistory(address: string, onUserMove: (to: number) => void) {
  userMoved = onUserMove
  here = wayOut
  rewrite(address)
  push(address)
  window.addEventListener('popstate', moved)
}

export function push(address: string) {
  here += 1
  history.pushState(state(here), '', `#${address}`)
}

/** Leaves the app for what the browser showed before it; without such a page nothing happens. */
export const leaveApp = () => history.back()

export function rewrite(address: string) {
  history.replaceState(state(here), '', `#${address}`)
}

function go(to: number): Promise<void> {
  if (to === here) return Promise.resolve()
  return new Promise(resolve => {
    let astray: ReturnType<typeof setTimeout>
    const end = () => {
      clearTimeout(patience)
      clearTimeout(astray)
      arrived = undefined
      here = to
      resolve()
    }
    // Some web views never report the end of a move.
    const patience = setTimeout(end, 1000)
    arrived = () => {
      clearTimeout(astray)
      if (here === to) end()
      // A step of the user came in between, and the browser may have dropped the app's own: once all is quiet, on from there.
      else astray = setTimeout(() => history.go(to - here), 50)
    }
    history.go(to - here)
  })
}

let lastMove: Promise<void> = Promise.resolve()

/** Goes to another entry, once the moves before it are done. */
export const travel = (to: number) => (lastMove = lastMove.then(() => go(to)))
