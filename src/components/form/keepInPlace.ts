import { nextTick } from 'vue'

/** For a button that is tapped several times in a row: what its first tap brings above it does not move it from under the finger. */
export async function keepInPlace(button: Element, change: () => void) {
  const { top } = button.getBoundingClientRect()
  change()
  await nextTick()
  const content = button.closest('.page-content')
  if (content) content.scrollTop += button.getBoundingClientRect().top - top
}
