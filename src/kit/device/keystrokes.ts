/** The longest time between two keys of a scan. Nobody types a whole code and Enter at this pace. */
const pace = 50
const shortest = 3

type Stroke = Pick<KeyboardEvent, 'key' | 'keyCode' | 'timeStamp' | 'isComposing' | 'repeat' | 'ctrlKey' | 'altKey' | 'metaKey'>

/** Tells the keystrokes of a built-in scanner from those of a person. */
export function keystrokeReader() {
  let text = ''
  let last = -Infinity
  let unnamed = false

  return {
    /** Takes a key: whether it begins something new, and the code when it ends a scan. */
    press(stroke: Stroke): { begins: boolean; code?: string } {
      const begins = stroke.timeStamp - last > pace
      if (begins) text = ''
      last = stroke.timeStamp
      // An input method keeps the name of the key to itself; its own Enter only accepts what it proposes.
      unnamed = stroke.isComposing || stroke.keyCode === 229
      if (unnamed) return { begins }
      if (stroke.key === 'Enter') {
        last = -Infinity
        return { begins, code: text.length >= shortest ? text : undefined }
      }
      const isCharacter = [...stroke.key].length === 1 && !stroke.repeat && !stroke.ctrlKey && !stroke.altKey && !stroke.metaKey
      if (isCharacter) text += stroke.key
      return { begins }
    },
    /** Takes what reached a field. A scanner writes one character a key; a longer text is a person's choice. */
    write(written: string) {
      if (unnamed && [...written].length === 1) text += written
      unnamed = false
    },
  }
}

type Field = HTMLInputElement | HTMLTextAreaElement
const isField = (target: unknown): target is Field => target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement

/** Remembers what stands in a field, and gives the way to put it back. */
function remember(field: Field) {
  const { value, selectionStart, selectionEnd } = field
  return () => {
    if (field.value === value) return
    field.value = value
    // Fields for numbers have no selection.
    if (selectionStart !== null) field.setSelectionRange(selectionStart, selectionEnd)
    field.dispatchEvent(new Event('input', { bubbles: true }))
  }
}

/**
 * A code that a screen takes leaves no trace in the field that has the focus; one that nobody takes stays there as text. In a
 * field for quantities it never does: the digits of a label would become part of the number.
 */
export function listenToKeystrokes(receive: (code: string) => boolean) {
  const reader = keystrokeReader()
  let putBack = () => {}

  function pressed(event: KeyboardEvent) {
    const { target } = event
    const { begins, code } = reader.press(event)
    if (begins) putBack = isField(target) ? remember(target) : () => {}
    // On a button, a space within a code or the scanner's Enter would be a tap.
    if (!begins && event.key === ' ' && !isField(target)) event.preventDefault()
    if (code === undefined) return
    const isSearch = isField(target) && target.type === 'search'
    const isTaken = receive(code)
    if (isTaken) event.stopImmediatePropagation()
    if (isTaken || !isSearch) event.preventDefault()
    if (isTaken || (isField(target) && target.inputMode === 'decimal')) putBack()
  }

  // The tests of plain functions run without a page.
  globalThis.document?.addEventListener('keydown', pressed, true)
  globalThis.document?.addEventListener(
    'beforeinput',
    event => event.inputType === 'insertText' && reader.write(event.data ?? ''),
    true,
  )
}
