/** Takes the tap that is just under way from whatever it was meant for, since it came before the user could read what is wrong. */
export function dropTap() {
  const end = () => {
    window.removeEventListener('click', drop, true)
    window.removeEventListener('pointerdown', end, true)
  }
  function drop(event: Event) {
    event.preventDefault()
    event.stopPropagation()
    end()
  }
  window.addEventListener('click', drop, true)
  window.addEventListener('pointerdown', end, true)
}
