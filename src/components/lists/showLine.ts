import { nextTick } from 'vue'

/**
 * Brings the card of a line into sight once it is drawn, and marks it for a moment: cards look alike. Of one that is higher than
 * the screen, the top says which material it is. Ids come as texts and as numbers.
 */
export async function showLine(line: { row_id: string } | string | number | undefined, how: ScrollIntoViewOptions = {}) {
  await nextTick()
  const find = () => document.querySelector(`[data-line="${line instanceof Object ? line.row_id : line}"]`)
  const { activeElement: field } = document
  // In a long document its turn to be drawn may still come. Whoever types elsewhere by then is left there.
  while ((find() ?? document.querySelector('[data-lines-follow]'))?.matches(':empty')) await new Promise(requestAnimationFrame)
  if (document.activeElement !== field && document.activeElement?.matches('input, textarea')) return
  const card = find()
  const room = card?.closest('.page-content')?.clientHeight ?? 0
  card?.scrollIntoView({ block: card.clientHeight < room ? 'center' : 'start', ...how })
  const mark = { boxShadow: '0 0 0 3px var(--accent)' }
  // Not every web view can draw it.
  card?.firstElementChild?.animate?.([mark, { ...mark, offset: 0.7 }, { boxShadow: '0 0 0 3px transparent' }], 2000)
}
