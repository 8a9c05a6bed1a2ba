import { forgetTold } from './notices/toast'

/** So long nobody has seen yet what came under his finger. Whoever confirms two pickers in a row takes no less. */
const unseenTime = 400
/** A finger does not come down at the same point twice. */
const reach = 30

interface Tap {
  x: number
  y: number
  time: number
  /** What was tapped. The sign in a tick may be drawn anew, the tick itself is not. */
  control: Element | null | undefined
}

/** The one that counted last. */
let last: Tap | undefined
/** When something else came to stand there. */
let changedAt = -Infinity
/** When elements came into the document, such as the buttons of a record that was late. */
const arrivals = new WeakMap<Node, number>()

export const lastTap = () => last

const isNear = (a: Tap, b: Tap) => Math.hypot(a.x - b.x, a.y - b.y) < reach

/** Something else now stands where that tap was. */
export function noteChange(tap = last) {
  if (last && tap && isNear(tap, last)) changedAt = performance.now()
}

/** After a scan the next tap is a first one: the user has turned to something else, and looked at it. */
export function forgetTaps() {
  last = undefined
  forgetTold()
}

/** Rows that follow a deleted one, what is scrolled and what grows: the button has gone, or stands elsewhere now. */
const hasMoved = ({ x, y, control }: Tap) => !!control && !control.contains(document.elementFromPoint(x, y))

function arrivalOf(control: Tap['control']) {
  let latest = -Infinity
  for (let part = control; part; part = part.parentElement) latest = Math.max(latest, arrivals.get(part) ?? latest)
  return latest
}

function isUnseen(tap: Tap) {
  if (!last || !isNear(tap, last)) return false
  return tap.time - Math.max(changedAt, arrivalOf(tap.control), hasMoved(last) ? last.time : -Infinity) < unseenTime
}

/** A tap belongs to what was there at the first one: the second of a double tap does nothing to what the first has brought. */
function take(event: MouseEvent) {
  // Keys and the app itself also click.
  if (!event.detail) return
  const target = event.target instanceof Element ? event.target : undefined
  const control = target?.closest('button, a, input, [role]') ?? target?.parentElement
  const tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, control }
  if (isUnseen(tap)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  } else {
    last = tap
    changedAt = -Infinity
  }
}

function noteArrivals(changes: MutationRecord[]) {
  const time = performance.now()
  for (const { addedNodes } of changes) addedNodes.forEach(node => arrivals.set(node, time))
}

/** Tests tap faster than people, and do without. Gives what ends it. */
export function watchTaps() {
  const watch = new MutationObserver(noteArrivals)
  watch.observe(document.body, { childList: true, subtree: true })
  window.addEventListener('click', take, true)
  return () => {
    watch.disconnect()
    window.removeEventListener('click', take, true)
  }
}
