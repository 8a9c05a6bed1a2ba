import { refusalsTold } from './notices/toast'

/**
 * Takes the focus from the current input field, so that its value counts: on some phones it stays there when a button is tapped.
 * Returns false if the value was refused, which the user has been told.
 */
export function leaveField(): boolean {
  const refusalsBefore = refusalsTold()
  const field = globalThis.document?.activeElement as HTMLElement | null | undefined
  if (field?.matches('input, textarea')) field.blur()
  return refusalsTold() === refusalsBefore
}
