import { nextTick } from 'vue'

/** Brings the card of a line into sight once it is drawn. */
export async function showLine(line: { row_id: string } | undefined, how: ScrollIntoViewOptions = { block: 'center' }) {
  await nextTick()
  document.querySelector(`[data-line="${line?.row_id}"]`)?.scrollIntoView(how)
}
