import { showError } from '@/kit/notices/toast'
import { cancelTap } from './cancelTap'

/**
 * Tells the user what is wrong with their input, or how it was corrected. The tap that left the field is cancelled: it may be one
 * on "提交", which would send a value that the user has not seen.
 */
export function showInputError(...toastArguments: Parameters<typeof showError>) {
  showError(...toastArguments)
  cancelTap()
}
