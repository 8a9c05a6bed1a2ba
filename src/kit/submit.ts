import { computed, ref } from 'vue'
import { ignoreRefusal } from './refused'
import type { Reply } from './reply'

/**
 * A button that sends something. Further taps are ignored until the action ends; with `await leaveWith(…)` in it, until the
 * page is gone. It is not ready while a reply that it depends on is open; after a failed one, a tap asks again and sends
 * nothing.
 */
export function useSubmit<Given extends unknown[]>(action: (...given: Given) => Promise<unknown>, needs: Reply<unknown>[] = []) {
  const busy = ref(false)
  const ready = computed(() => needs.every(({ state }) => state.value !== 'asked'))

  async function run(...given: Given) {
    if (busy.value || !ready.value) return
    const missing = needs.filter(({ state }) => state.value === 'failed')
    if (missing.length) return void (await Promise.all(missing.map(reply => reply.again())))
    busy.value = true
    try {
      await action(...given)
    } catch (error) {
      ignoreRefusal(error)
    } finally {
      busy.value = false
    }
  }

  return { run, busy, ready }
}
