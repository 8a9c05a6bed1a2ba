let sight: IntersectionObserver | undefined
/** What does not show, such as on another tab of the page, has no height yet. */
function fitOnceSeen(row: HTMLElement) {
  sight ??= new IntersectionObserver(entries => {
    for (const { isIntersecting, target } of entries) {
      if (!isIntersecting) continue
      sight!.unobserve(target)
      fitHeight(target as HTMLElement)
    }
  })
  sight.observe(row)
}

/**
 * A directive that makes the text area of a form row as high as its text. The control of the row could do so itself, but lays out
 * the page three times for it: too long for the hundreds of rows of a document.
 */
export function fitHeight(row: HTMLElement) {
  const area = row.querySelector('textarea')
  if (!area) return
  area.style.height = ''
  // A few letters have room in one line on the smallest screen.
  if (!/\n|.{5}/.test(area.value)) return
  if (!area.clientHeight) fitOnceSeen(row)
  else if (area.scrollHeight > area.clientHeight) area.style.height = `${area.scrollHeight}px`
}
