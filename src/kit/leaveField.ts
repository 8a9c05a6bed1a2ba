import { refusalsTold } from './notices/toast'

/**
 * Before a form is read: some phones leave the cursor in a field when a button is tapped, and what is typed there counts only then.
 * False: it cannot be taken as it is, and the user was told.
 */
export function leaveField(): boolean {
  const before = refusalsTold()
  const { activeElement: field } = document
  if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) field.blur()
  return refusalsTold() === before
}
