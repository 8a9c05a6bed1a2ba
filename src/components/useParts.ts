import { ref } from 'vue'
import { showError } from '@/kit/notices/toast'
import { showLine } from './lists/showLine'

/** Scrolls to the field whose error message is the given text, otherwise to the first field with an error. */
function showFault(text: string) {
  const faults = [...document.querySelectorAll<HTMLElement>('.field-fault, .van-field__error-message')]
  const visibleFaults = faults.filter(({ offsetParent }) => offsetParent)
  const fault = visibleFaults.find(({ textContent }) => textContent?.trim() === text) ?? visibleFaults[0]
  fault?.scrollIntoView({ block: 'center' })
}

/** The two parts of a document: its head and its lines. An error message also shows the place that it is about. */
export function useParts() {
  const part = ref<'base' | 'lines'>('base')
  // The next frame is awaited, since a part first restores its scroll position.
  return {
    part,
    refuseHead(text: string) {
      part.value = 'base'
      requestAnimationFrame(() => showFault(text))
      showError(text, { duration: 2500 })
    },
    /** `key`: key of the first faulty line. */
    refuseLines(text: string, key?: string | number, duration = 2500) {
      part.value = 'lines'
      if (key) requestAnimationFrame(() => void showLine(key))
      showError(text, { duration })
    },
  }
}
