import { inject, ref } from 'vue'
import { isWaiting } from './notices/loading'
import { refusalsTold, refuse } from './notices/toast'
import { holdBack } from './pages/backLayer'
import { pageKey } from './pages/context'
import type { Page } from './pages/stack'
import { ignoreRefusal } from './refused'
import { untilAnswered, type Reply } from './reply'
import { lastTap, noteChange } from './taps'

const underWay = new WeakMap<Page, number>()
/** Says whether a button of the page is at work: what came of it would reach whatever the user has turned to on the page. */
export function usePageBusy(): () => boolean {
  const page = inject(pageKey, undefined)?.page
  return () => !!page && !!underWay.get(page)
}

/**
 * A button that sends something. Further taps are ignored until the action ends; with `await leaveWith(…)` in it, until the
 * page is gone. Nor does the back key leave the page while a call is open: the user has to learn what came of it. Nothing is
 * sent before the replies that it depends on have come: a tap waits for them, or asks again for a failed one, and then the user
 * is told to look at what came and to tap once more. `wishes` are treated alike, but when they fail again he goes on without.
 */
export function useSubmit<Given extends unknown[]>(
  action: (...given: Given) => Promise<unknown>,
  needs: Reply<unknown>[] = [],
  wishes: Reply<unknown>[] = [],
) {
  const busy = ref(false)
  const page = inject(pageKey, undefined)?.page

  const givenUp = new Set<Reply<unknown>>()
  const missing = () =>
    [...needs, ...wishes].filter(reply => reply.state === 'asked' || (reply.state === 'failed' && !givenUp.has(reply)))

  async function fetchMissing() {
    const failed = missing().filter(({ state }) => state === 'failed')
    const before = refusalsTold()
    await Promise.all(missing().map(untilAnswered))
    // What he was told of it meanwhile says more.
    if (!missing().length) return refusalsTold() === before && refuse('内容刚刚更新，请核对后再提交', { duration: 2500 })
    for (const reply of missing()) if (wishes.includes(reply) && failed.includes(reply)) givenUp.add(reply)
  }

  async function run(...given: Given) {
    if (busy.value) return
    busy.value = true
    const tap = lastTap()
    const count = (more: number) => page && underWay.set(page, (underWay.get(page) ?? 0) + more)
    count(1)
    const release = page && holdBack(page, isWaiting)
    try {
      await (missing().length ? fetchMissing() : action(...given))
    } catch (error) {
      ignoreRefusal(error)
    } finally {
      release?.()
      busy.value = false
      count(-1)
      // Such as the next item, where the button of this one was.
      if (tap) noteChange(tap)
    }
  }

  return { run, busy }
}
