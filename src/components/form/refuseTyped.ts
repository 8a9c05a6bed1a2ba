import { refuse } from '@/kit/notices/toast'
import { dropTap } from './dropTap'

/**
 * Tells the user what is wrong with what he has just typed, or what was made of it. The tap with which he left the field may be one on
 * "提交", which would send what he has not seen.
 */
export function refuseTyped(...told: Parameters<typeof refuse>) {
  refuse(...told)
  dropTap()
}
