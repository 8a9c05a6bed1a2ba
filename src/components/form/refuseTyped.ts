import { refuse } from '@/kit/notices/toast'
import { dropTap } from './dropTap'

/**
 * Tells the user what is wrong with their input, or how it was corrected. The tap that left the field is cancelled: it may be one
 * on "提交", which would send a value that the user has not seen.
 */
export function refuseTyped(...toastArguments: Parameters<typeof refuse>) {
  refuse(...toastArguments)
  dropTap()
}
