import { nextTick } from 'vue'

/** Brings the card of a line into sight once it is drawn, and marks it for a moment: cards look alike. */
export async function showLine(line: { row_id: string } | string | undefined, how: ScrollIntoViewOptions = { block: 'center' }) {
  await nextTick()
  const card = document.querySelector(`[data-line="${typeof line === 'string' ? line : line?.row_id}"]`)
  card?.scrollIntoView(how)
  const mark = { boxShadow: '0 0 0 3px var(--accent)' }
  // Not every web view can draw it.
  card?.animate?.([mark, { ...mark, offset: 0.7 }, { boxShadow: '0 0 0 3px transparent' }], 2000)
}
