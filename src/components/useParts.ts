import { ref } from 'vue'
import { refuse } from '@/kit/notices/toast'
import { showLine } from './lists/showLine'

/** A field mostly says the same below it as the message does. */
function showFault(text: string) {
  const faults = [...document.querySelectorAll<HTMLElement>('.field-fault, .van-field__error-message')]
  const seen = faults.filter(({ offsetParent }) => offsetParent)
  const fault = seen.find(({ textContent }) => textContent?.trim() === text) ?? seen[0]
  fault?.scrollIntoView({ block: 'center' })
}

/** The two parts of a document: its head and its lines. Whoever is told what he has to mend also sees it. */
export function useParts() {
  const part = ref<'base' | 'lines'>('base')
  // A part first shows again where it was left, and only then what is at fault in it.
  return {
    part,
    refuseHead(text: string) {
      part.value = 'base'
      requestAnimationFrame(() => showFault(text))
      refuse(text, { duration: 2500 })
    },
    /** `key`: that of the first line that is at fault. */
    refuseLines(text: string, key?: string | number, duration = 2500) {
      part.value = 'lines'
      if (key) requestAnimationFrame(() => void showLine(key))
      refuse(text, { duration })
    },
  }
}
