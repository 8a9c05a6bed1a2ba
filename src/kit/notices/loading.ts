import { ref } from 'vue'
import { countShownErrors } from './toast'

/** Whether the loading indicator is visible. All calls share it, and it appears only when they take long. */
export const loadingShown = ref(false)
let activeWaits = 0
let showTimer: ReturnType<typeof setTimeout> | undefined

/** Shows the loading indicator during some work that does not count as an open call. */
export async function showLoadingDuring<Result>(work: Promise<Result>): Promise<Result> {
  if (activeWaits++ === 0) showTimer = setTimeout(() => (loadingShown.value = true), 300)
  try {
    return await work
  } finally {
    if (--activeWaits === 0) {
      clearTimeout(showTimer)
      loadingShown.value = false
    }
  }
}

let callCount = 0
const openCalls = new Set<number>()
/** Number of calls started so far. With it as `since`, a panel waits only for the calls that were started after it was opened. */
export const countStartedCalls = () => callCount
export const hasOpenCalls = (since = 0) => [...openCalls].some(call => call > since)

async function waitForCalls(since: number) {
  while (hasOpenCalls(since)) await new Promise(resolve => setTimeout(resolve, 50))
}

/** Waits until no call is open. Returns false if an error was shown to the user meanwhile. */
export async function waitForOpenCalls(since = 0): Promise<boolean> {
  const refusalsBefore = countShownErrors()
  if (hasOpenCalls(since)) await showLoadingDuring(waitForCalls(since))
  return countShownErrors() === refusalsBefore
}

/**
 * Counts some work as an open call, and shows the loading indicator until it ends. With `isInBackground` there is no indicator,
 * since the user goes on with something else.
 */
export async function trackCall<Result>(work: Promise<Result>, isInBackground = false): Promise<Result> {
  const call = ++callCount
  openCalls.add(call)
  try {
    return await (isInBackground ? work : showLoadingDuring(work))
  } finally {
    openCalls.delete(call)
  }
}
