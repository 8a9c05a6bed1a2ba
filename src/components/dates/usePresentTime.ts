import { usePage } from '@/kit/pages/usePage'
import { updateUntilEdited } from '@/kit/proposals'
import { formatTime } from '@/utils/dates'

/**
 * Keeps a form field at the current time until the user selects another one. Returns a function that updates the field, to be
 * called before the form is sent. `fill`: applies a change that does not count as user input.
 */
export function usePresentTime<Field extends string>(
  form: Record<Field, string>,
  field: Field,
  fill: (change: () => unknown) => void,
) {
  const propose = updateUntilEdited(() => form as Record<string, string>)
  const renew = () => fill(() => propose({ [field]: formatTime() }))
  usePage().onShow(renew)
  return renew
}
