import { ref } from 'vue'
import { refusalsTold } from './toast'

/** Whether the loading indicator shows: one for all calls, and only for a wait that lasts. */
export const loadingShown = ref(false)
let open = 0
let start: ReturnType<typeof setTimeout> | undefined

export const isWaiting = () => open > 0

/** Ends when no call is open any more, and what came of the last one is done. False: meanwhile the user was told of a failure. */
export async function allAnswered(): Promise<boolean> {
  const before = refusalsTold()
  while (isWaiting()) await new Promise(resolve => setTimeout(resolve, 50))
  return refusalsTold() === before
}

/** Shows the indicator until the work is done, however it ends. */
export async function duringLoading<Result>(work: Promise<Result>): Promise<Result> {
  if (open++ === 0) start = setTimeout(() => (loadingShown.value = true), 300)
  try {
    return await work
  } finally {
    if (--open === 0) {
      clearTimeout(start)
      loadingShown.value = false
    }
  }
}
