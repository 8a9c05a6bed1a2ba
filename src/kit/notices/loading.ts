import { ref } from 'vue'
import { refusalsTold } from './toast'

/** Whether the loading indicator shows: one for all calls, and only for a wait that lasts. */
export const loadingShown = ref(false)
let waits = 0
let start: ReturnType<typeof setTimeout> | undefined

async function showing<Result>(work: Promise<Result>): Promise<Result> {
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

let open = 0
export const isWaiting = () => open > 0

async function lastAnswer() {
  while (isWaiting()) await new Promise(resolve => setTimeout(resolve, 50))
}

/** Ends when no call is open any more, and what came of the last one is done. False: meanwhile the user was told of a failure. */
export async function allAnswered(): Promise<boolean> {
  const before = refusalsTold()
  if (isWaiting()) await showing(lastAnswer())
  return refusalsTold() === before
}

/** Shows the indicator until the work is done, however it ends. `aside`: not while the user goes on with something else. */
export async function duringLoading<Result>(work: Promise<Result>, aside = false): Promise<Result> {
  open += 1
  try {
    return await (aside ? work : showing(work))
  } finally {
    open -= 1
  }
}
