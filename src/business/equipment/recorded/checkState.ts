import { formatMapType } from '@/utils/dictionaries'
import type { CheckOrder } from '../records'

/** Status tag for the result of a check. The field `status` only contains whether the check is still open. */
export function checkState({ checkDate, unusualNum }: Pick<CheckOrder, 'checkDate' | 'unusualNum'>) {
  const code = !checkDate ? 3 : Number(unusualNum) > 0 ? 2 : 1
  return { text: formatMapType('EAM_CHECK_STATUS', code), type: formatMapType('EAM_CHECK_STYLE', code) }
}
