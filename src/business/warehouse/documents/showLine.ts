import { nextTick } from 'vue'

/**
 * Brings the card of a line into sight once it is drawn, and marks it for a moment: cards look alike. Of one that is higher than
 * the screen, the top says which material it is.
 */
export async function showLine(line: { row_id: string } | string | undefined, how: ScrollIntoViewOptions = {}) {
  await nextTick()
  const card = document.querySelector(`[data-line="${typeof line === 'string' ? line : line?.row_id}"]`)
  const room = card?.closest('.page-content')?.clientHeight ?? 0
  card?.scrollIntoView({ block: card.clientHeight < room ? 'center' : 'start', ...how })
  const mark = { boxShadow: '0 0 0 3px var(--accent)' }
  // Not every web view can draw it.
  card?.animate?.([mark, { ...mark, offset: 0.7 }, { boxShadow: '0 0 0 3px transparent' }], 2000)
}
