/**
 * A directive that makes the text area of a form row as high as its text. The control of the row could do so itself, but lays out
 * the page three times for it: too long for the hundreds of rows of a document.
 */
export function fitHeight(row: HTMLElement) {
  const area = row.querySelector('textarea')
  if (!area) return
  area.style.height = ''
  // A few letters have room in one line on the smallest screen.
  if (/\n|.{5}/.test(area.value) && area.scrollHeight > area.clientHeight) area.style.height = `${area.scrollHeight}px`
}
