import { nextTick } from 'vue'

/**
 * Scrolls to the card of a line once it is rendered, and highlights it for a moment, since cards look alike. A card that is
 * higher than the screen is aligned at the top, where the material is named. Ids may be texts or numbers.
 */
export async function showLine(
  line: { row_id: string } | string | number | undefined,
  scrollOptions: ScrollIntoViewOptions = {},
) {
  await nextTick()
  const findCard = () => document.querySelector(`[data-line="${line instanceof Object ? line.row_id : line}"]`)
  const { activeElement: field } = document
  // The line of a long document may not be rendered yet. If the user types elsewhere by then, the page does not scroll.
  while ((findCard() ?? document.querySelector('[data-lines-follow]'))?.matches(':empty'))
    await new Promise(requestAnimationFrame)
  if (document.activeElement !== field && document.activeElement?.matches('input, textarea')) return
  const card = findCard()
  const visibleHeight = card?.closest('.page-content')?.clientHeight ?? 0
  card?.scrollIntoView({ block: card.clientHeight < visibleHeight ? 'center' : 'start', ...scrollOptions })
  const mark = { boxShadow: '0 0 0 3px var(--accent)' }
  // Not every web view supports the animation.
  card?.firstElementChild?.animate?.([mark, { ...mark, offset: 0.7 }, { boxShadow: '0 0 0 3px transparent' }], 2000)
}
