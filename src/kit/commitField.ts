import { countShownErrors } from './notices/toast'

/**
 * Takes the focus from the current input field, so that its value counts: on some phones it stays there when a button is tapped.
 * Returns false if the value was refused, which the user has been told.
 */
export function commitField(): boolean {
  const refusalsBefore = countShownErrors()
  const field = globalThis.document?.activeElement as HTMLElement | null | undefined
  if (field?.matches('input, textarea')) field.blur()
  return countShownErrors() === refusalsBefore
}
