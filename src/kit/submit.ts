import { computed, inject, ref } from 'vue'
import { isWaiting } from './notices/loading'
import { holdBack } from './pages/backLayer'
import { pageKey } from './pages/usePage'
import { ignoreRefusal } from './refused'
import type { Reply } from './reply'

/**
 * A button that sends something. Further taps are ignored until the action ends; with `await leaveWith(…)` in it, until the
 * page is gone. Nor does the back key leave the page while a call is open: the user has to learn what came of it. It is not
 * ready while a reply that it depends on is open; after a failed one, a tap asks again and sends nothing.
 */
export function useSubmit<Given extends unknown[]>(action: (...given: Given) => Promise<unknown>, needs: Reply<unknown>[] = []) {
  const busy = ref(false)
  const page = inject(pageKey, undefined)?.page
  const ready = computed(() => needs.every(({ state }) => state.value !== 'asked'))

  async function run(...given: Given) {
    if (busy.value || !ready.value) return
    const missing = needs.filter(({ state }) => state.value === 'failed')
    if (missing.length) return void (await Promise.all(missing.map(reply => reply.again())))
    busy.value = true
    const release = page && holdBack(page, isWaiting)
    try {
      await action(...given)
    } catch (error) {
      ignoreRefusal(error)
    } finally {
      release?.()
      busy.value = false
    }
  }

  return { run, busy, ready }
}
