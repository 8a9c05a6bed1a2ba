import { ref } from 'vue'
import { refuse } from '@/kit/notices/toast'
import { showLine } from './lists/showLine'

/** The two parts of a document: its head and its lines. Whoever is told what he has to mend also sees it. */
export function useParts() {
  const part = ref<'base' | 'lines'>('base')
  return {
    part,
    refuseHead(text: string) {
      part.value = 'base'
      refuse(text, { duration: 2500 })
    },
    /** `key`: that of the first line that is at fault. */
    refuseLines(text: string, key?: string, duration = 2500) {
      part.value = 'lines'
      // The part first shows again where it was left.
      if (key) requestAnimationFrame(() => void showLine(key))
      refuse(text, { duration })
    },
  }
}
