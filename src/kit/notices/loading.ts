import { ref } from 'vue'
import { refusalsTold } from './toast'

/** Whether the loading indicator shows: one for all calls, and only for a wait that lasts. */
export const loadingShown = ref(false)
let waits = 0
let start: ReturnType<typeof setTimeout> | undefined

/** Shows the indicator, but is no call that somebody else waits for. */
export async function showing<Result>(work: Promise<Result>): Promise<Result> {
  if (waits++ === 0) start = setTimeout(() => (loadingShown.value = true), 300)
  try {
    return await work
  } finally {
    if (--waits === 0) {
      clearTimeout(start)
      loadingShown.value = false
    }
  }
}

let begun = 0
const open = new Set<number>()
/** How many calls have begun so far, for a panel that only waits for its own: those `since` it was opened. */
export const callsBegun = () => begun
export const isWaiting = (since = 0) => [...open].some(call => call > since)

async function lastAnswer(since: number) {
  while (isWaiting(since)) await new Promise(resolve => setTimeout(resolve, 50))
}

/** Ends when no call is open any more, and what came of the last one is done. False: meanwhile the user was told of a failure. */
export async function allAnswered(since = 0): Promise<boolean> {
  const before = refusalsTold()
  if (isWaiting(since)) await showing(lastAnswer(since))
  return refusalsTold() === before
}

/** Shows the indicator until the work is done, however it ends. `aside`: not while the user goes on with something else. */
export async function duringLoading<Result>(work: Promise<Result>, aside = false): Promise<Result> {
  const call = ++begun
  open.add(call)
  try {
    return await (aside ? work : showing(work))
  } finally {
    open.delete(call)
  }
}
