import { clearRecentMessages } from './notices/toast'

/**
 * Milliseconds in which nobody can have noticed what has appeared below their finger. Confirming two pickers in a row takes at
 * least as long.
 */
const unseenTime = 400
/** Taps count as being at the same place within this number of pixels: a finger never hits the same point twice. */
const reach = 30

interface Tap {
  x: number
  y: number
  time: number
  /** The tapped control. The icon in a checkbox may be drawn anew, the checkbox itself is not. */
  control: Element | null | undefined
}

/** The last tap that was not ignored. */
let lastCounted: Tap | undefined
/** When the content below the last tap changed. */
let changedAt = -Infinity
/** When elements were added to the document, such as the buttons of a record that loads slowly. */
const arrivals = new WeakMap<Node, number>()

export const lastTap = () => lastCounted

const isNear = (a: Tap, b: Tap) => Math.hypot(a.x - b.x, a.y - b.y) < reach

/** Notes that the content below a tap has changed. */
export function noteTapTargetChange(tap = lastCounted) {
  if (lastCounted && tap && isNear(tap, lastCounted)) changedAt = performance.now()
}

/** Makes the next tap a first one. After a scan the user has turned to something else, and looked at it. */
export function resetTaps() {
  lastCounted = undefined
  clearRecentMessages()
}

/** Whether the tapped control has gone or moved: a row was deleted, the page has scrolled, or something above has grown. */
const hasMoved = ({ x, y, control }: Tap) => !!control && !control.contains(document.elementFromPoint(x, y))

function latestArrival(control: Tap['control']) {
  let latest = -Infinity
  for (let part = control; part; part = part.parentElement) latest = Math.max(latest, arrivals.get(part) ?? latest)
  return latest
}

function isUnseen(tap: Tap) {
  if (!lastCounted || !isNear(tap, lastCounted)) return false
  return (
    tap.time - Math.max(changedAt, latestArrival(tap.control), hasMoved(lastCounted) ? lastCounted.time : -Infinity) < unseenTime
  )
}

/**
 * Ignores a tap on something that the user cannot have seen yet: the second tap of a double tap must not hit what the first one
 * has opened.
 */
function filterTap(event: MouseEvent) {
  // Clicks of the keyboard and of the app itself have no detail.
  if (!event.detail) return
  const target = event.target instanceof Element ? event.target : undefined
  const control = target?.closest('button, a, input, [role]') ?? target?.parentElement
  const tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, control }
  if (isUnseen(tap)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  } else {
    lastCounted = tap
    changedAt = -Infinity
  }
}

function noteArrivals(changes: MutationRecord[]) {
  const time = performance.now()
  for (const { addedNodes } of changes) addedNodes.forEach(node => arrivals.set(node, time))
}

/**
 * Starts to ignore taps on what has just appeared. Most tests do without, since they tap faster than people. Returns a function
 * that ends it.
 */
export function watchTaps() {
  const observer = new MutationObserver(noteArrivals)
  observer.observe(document.body, { childList: true, subtree: true })
  window.addEventListener('click', filterTap, true)
  return () => {
    observer.disconnect()
    window.removeEventListener('click', filterTap, true)
  }
}
