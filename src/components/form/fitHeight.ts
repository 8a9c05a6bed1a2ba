let sight: IntersectionObserver | undefined
/** Fits the height once the row is visible: a hidden row, such as on another tab of the page, has no height yet. */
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
 * Directive that fits the height of the text area in a form row to its text. The control of the row could do this itself, but
 * lays out the page three times for it: too slow for the hundreds of rows of a document.
 */
export function fitHeight(row: HTMLElement) {
  const area = row.querySelector('textarea')
  if (!area) return
  area.style.height = ''
  // Up to four characters fit into one line on the smallest screen.
  if (!/\n|.{5}/.test(area.value)) return
  if (!area.clientHeight) fitOnceSeen(row)
  else if (area.scrollHeight > area.clientHeight) area.style.height = `${area.scrollHeight}px`
}
