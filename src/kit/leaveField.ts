import { refusalsTold } from './notices/toast'

/**
 * Before a form is read: some phones leave the cursor in a field when a button is tapped, and what is typed there counts only then.
 * False: it cannot be taken as it is, and the user was told.
 */
export function leaveField(): boolean {
  const before = refusalsTold()
  const field = globalThis.document?.activeElement as HTMLElement | null | undefined
  if (field?.matches('input, textarea')) field.blur()
  return refusalsTold() === before
}
