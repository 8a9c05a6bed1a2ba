import { formatMapType } from '@/utils/dictionaries'
import type { CheckOrder } from '../records'

/** How a check has come out. Its `status` does not say: that tells only whether it still waits. */
export function checkState({ checkDate, unusualNum }: Pick<CheckOrder, 'checkDate' | 'unusualNum'>) {
  const code = !checkDate ? 3 : Number(unusualNum) > 0 ? 2 : 1
  return { text: formatMapType('EAM_CHECK_STATUS', code), type: formatMapType('EAM_CHECK_STYLE', code) }
}
