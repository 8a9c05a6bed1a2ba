/** Before a form is read: some phones leave the cursor in a field when a button is tapped, and what is typed there counts only then. */
export function leaveField() {
  const { activeElement: field } = document
  if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) field.blur()
}
