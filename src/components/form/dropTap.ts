/** Takes the tap that is just under way from whatever it was meant for, since it came before the user could read what is wrong. */
export function dropTap() {
  const end = () => {
    window.removeEventListener('click', drop, true)
    window.removeEventListener('pointerdown', end, true)
  }
  function drop(event: MouseEvent) {
    end()
    // A key or the app itself: no tap was under way.
    if (!event.detail) return
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', drop, true)
  window.addEventListener('pointerdown', end, true)
}
