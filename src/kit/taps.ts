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

let last: Tap | undefined
let changes: { tap: Tap; time: number }[] = []

/** The tap that counted last. */
export const lastTap = () => last

/** Something else now stands where that tap was. */
export function noteChange(tap = last) {
  const time = performance.now()
  changes = changes.filter(change => time - change.time < unseenTime)
  if (tap) changes.push({ tap, time })
}

/** After a scan the next tap is a first one: the user has turned to something else, and looked at it. */
export function forgetTaps() {
  last = undefined
  changes = []
}

const isNear = (a: Tap, b: Tap) => Math.hypot(a.x - b.x, a.y - b.y) < reach
const isGone = ({ control }: Tap) => !!control && !control.getClientRects().length

function isUnseen(tap: Tap) {
  if (last && isGone(last) && tap.time - last.time < unseenTime && isNear(tap, last)) return true
  return changes.some(change => tap.time - change.time < unseenTime && isNear(tap, change.tap))
}

/** A tap belongs to what was there at the first one: the second of a double tap does nothing to what the first has brought. */
function take(event: MouseEvent) {
  // Keys and the app itself also click.
  if (!event.detail) return
  const target = event.target instanceof Element ? event.target : undefined
  const control = target?.closest('button, a, input, [role]')
  const tap = { x: event.clientX, y: event.clientY, time: event.timeStamp, control }
  if (!isUnseen(tap)) return void (last = tap)
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** Tests tap faster than people, and do without. */
export const watchTaps = () => window.addEventListener('click', take, true)
export const stopWatchingTaps = () => window.removeEventListener('click', take, true)
