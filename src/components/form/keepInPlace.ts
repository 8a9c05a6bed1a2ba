import { nextTick } from 'vue'

/** Applies a change without moving the tapped button: the page scrolls if the change adds content above the button. */
export async function keepInPlace(button: Element, change: () => void) {
  const { top } = button.getBoundingClientRect()
  change()
  await nextTick()
  const content = button.closest('.page-content')
  if (content) content.scrollTop += button.getBoundingClientRect().top - top
}
