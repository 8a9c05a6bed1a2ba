import type { Host } from './host'

/** The usual time between two keys of a scan. Nobody types a whole code and Enter at this pace. */
const pace = 50
/** On a busy device some keys come later. Nobody types something and then scans within this time. */
const longestPause = 200
const shortest = 3

type Stroke = Pick<KeyboardEvent, 'key' | 'keyCode' | 'timeStamp' | 'isComposing' | 'repeat' | 'ctrlKey' | 'altKey' | 'metaKey'>

/** Keys that followed one another at the pace of a scanner. */
interface Run<Mark> {
  text: string
  /** Without the first one, which follows a pause. */
  keys: number
  mark: Mark
}

/** Puts the runs together that belong to one scan: its pauses are few, and most of its keys come fast. */
function codeOf<Mark>(runs: Run<Mark>[]): { text: string; mark: Mark } {
  const text = runs.map(run => run.text).join('')
  const keys = runs.reduce((sum, run) => sum + run.keys, 0)
  const isOne = keys >= shortest && runs.length - 1 <= Math.max(1, keys / 4)
  return isOne ? { text, mark: runs[0].mark } : runs[runs.length - 1]
}

/** Tells the keystrokes of a built-in scanner from those of a person. */
export function keystrokeReader<Mark = void>() {
  let runs: Run<Mark>[] = []
  let last = -Infinity
  let unnamed = false

  return {
    /**
     * Takes a key; `mark` remembers how things stood before it. When the key ends a scan, gives its code and what was remembered
     * before its first key.
     */
    press(stroke: Stroke, mark: () => Mark): { isWithin: boolean; code?: string; mark?: Mark } {
      const wait = stroke.timeStamp - last
      if (wait > longestPause) runs = []
      const isWithin = runs.some(({ keys }) => keys > 0)
      if (wait > pace) runs.push({ text: '', keys: 0, mark: mark() })
      else runs[runs.length - 1].keys += 1
      last = stroke.timeStamp
      // An input method keeps the name of the key to itself; its own Enter only accepts what it proposes.
      unnamed = stroke.isComposing || stroke.keyCode === 229
      if (unnamed) return { isWithin }
      if (stroke.key === 'Enter') {
        const code = codeOf(runs)
        last = -Infinity
        return code.text.length >= shortest ? { isWithin, code: code.text, mark: code.mark } : { isWithin }
      }
      const isCharacter = [...stroke.key].length === 1 && !stroke.repeat && !stroke.ctrlKey && !stroke.altKey && !stroke.metaKey
      if (isCharacter) runs[runs.length - 1].text += stroke.key
      return { isWithin }
    },
    /** Takes what reached a field. A scanner writes one character a key; a longer text is a person's choice. */
    write(written: string) {
      if (unnamed && [...written].length === 1) runs[runs.length - 1].text += written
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
export const listenToKeystrokes: Host['onScanEngine'] = receive => {
  const reader = keystrokeReader<() => void>()

  function pressed(event: KeyboardEvent) {
    const { target, timeStamp } = event
    const { isWithin, code, mark: putBack } = reader.press(event, () => (isField(target) ? remember(target) : () => {}))
    // On a button, a space within a code or the scanner's Enter would be a tap.
    if (isWithin && event.key === ' ' && !isField(target)) event.preventDefault()
    if (code === undefined) return
    const isSearch = isField(target) && target.type === 'search'
    const mayStay = isField(target) && target.inputMode !== 'decimal'
    const isTaken = receive(code, timeStamp, mayStay)
    if (isTaken) event.stopImmediatePropagation()
    if (isTaken || !isSearch) event.preventDefault()
    if (isTaken || !mayStay) putBack!()
  }

  // The tests of plain functions run without a page.
  globalThis.document?.addEventListener('keydown', pressed, true)
  globalThis.document?.addEventListener(
    'beforeinput',
    event => event.inputType === 'insertText' && reader.write(event.data ?? ''),
    true,
  )
}
