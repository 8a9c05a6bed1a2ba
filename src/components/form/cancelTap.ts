/** Cancels the tap that is under way, since the user could not read the error message before it. */
export function cancelTap() {
  const end = () => {
    window.removeEventListener('click', drop, true)
    window.removeEventListener('pointerdown', end, true)
  }
  function drop(event: MouseEvent) {
    end()
    // The click came from a key or from the app itself: no tap was under way.
    if (!event.detail) return
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', drop, true)
  window.addEventListener('pointerdown', end, true)
}
