import { usePage } from '@/kit/pages/usePage'
import { untilChosen } from '@/kit/proposals'
import { formatTime } from '@/utils/dates'

/**
 * A field of a form is the present time until the user has chosen another one: he may have opened the page hours ago. Gives what
 * brings it up to date, before it is sent. `fill`: that is no work of the user.
 */
export function usePresentTime<Field extends string>(
  form: Record<Field, string>,
  field: Field,
  fill: (change: () => unknown) => void,
) {
  const propose = untilChosen(() => form as Record<string, string>)
  const renew = () => fill(() => propose({ [field]: formatTime() }))
  usePage().onShow(renew)
  return renew
}
