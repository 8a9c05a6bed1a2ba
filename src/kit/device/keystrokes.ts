import type { Host } from './host'

/** The usual time between two keys of a scan. Nobody types a whole code and Enter at this pace. */
const pace = 50
/** On a busy device some keys come later. Nobody types something and then scans within this time. */
const longestPause = 200
/** The rest of what is surely a scan may take longer. */
const longestWait = 1000
const shortest = 3

type Stroke = Pick<KeyboardEvent, 'key' | 'keyCode' | 'timeStamp' | 'isComposing' | 'repeat' | 'ctrlKey' | 'altKey' | 'metaKey'>

/** Keys that followed one another at the pace of a scanner. */
interface Run<Mark> {
  text: string
  /** Without the first one, which follows a pause, and those of a key that is held down. */
  keys: number
  /** Nobody can have typed them. */
  isSure: boolean
  mark: Mark
}

/** The scan that has just ended. Most of its keys come fast; where nobody can type, all are its own. */
function scanOf<Mark>(runs: Run<Mark>[]): { code: string; mark: Mark } | undefined {
  const keys = runs.reduce((sum, run) => sum + run.keys, 0)
  const first = runs.findIndex(run => run.isSure || run.keys > 0)
  const own = first > Math.max(1, keys / 4) ? runs.slice(first) : runs
  const code = own.map(({ text }) => text).join('')
  const isTyped = !own.some(({ isSure }) => isSure) && (keys < shortest || own.length - 1 > keys / 2)
  return isTyped || code.length < shortest ? undefined : { code, mark: own[0].mark }
}

/** Tells the keystrokes of a built-in scanner from those of a person. */
export function keystrokeReader<Mark = void>() {
  let runs: Run<Mark>[] = []
  let last = -Infinity
  let unnamed = false

  return {
    /**
     * Takes a key; `mark` remembers how things stood before it, and `mayType` says whether a person can type it there. When the
     * key ends a scan, gives its code and what was remembered before its first key.
     */
    press(stroke: Stroke, mark: () => Mark, mayType = true): { isWithin: boolean; code?: string; mark?: Mark } {
      const wait = stroke.timeStamp - last
      last = stroke.timeStamp
      // A person's Enter may follow the code of a scanner that sends none.
      const isSurelyScan = runs.some(({ isSure, keys }) => isSure || (keys > 1 && stroke.key !== 'Enter'))
      if (wait > (isSurelyScan ? longestWait : longestPause)) runs = []
      const isWithin = wait <= pace || runs.some(({ keys }) => keys > 0)
      if (wait > pace || !runs.length) runs.push({ text: '', keys: 0, isSure: false, mark: mark() })
      else if (!stroke.repeat) runs[runs.length - 1].keys += 1
      const run = runs[runs.length - 1]
      run.isSure ||= !mayType
      // An input method keeps the name of the key to itself; its own Enter only accepts what it proposes.
      unnamed = stroke.isComposing || stroke.keyCode === 229
      if (unnamed) return { isWithin }
      if (stroke.key === 'Enter') {
        const scan = scanOf(runs)
        runs = []
        return { isWithin, ...scan }
      }
      // The next field has nothing to do with what came before.
      if (stroke.key === 'Tab') runs = []
      const isCharacter = [...stroke.key].length === 1 && !stroke.repeat && !stroke.ctrlKey && !stroke.altKey && !stroke.metaKey
      if (isCharacter) run.text += stroke.key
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
/** Where a person can type. */
const isField = (target: unknown): target is Field =>
  (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) && !target.readOnly

const isQuantity = (field: Field) => field.inputMode === 'decimal'
/** Calipers write as fast as a scanner. */
const isMeasured = (code: string, target: unknown) => isField(target) && 'signed' in target.dataset && /^-?[\d.]+$/.test(code)
/** Nobody types letters or the signs of labels where a quantity stands, but a minus where it may lie below zero. */
const mayType = (key: string, target: unknown) =>
  isField(target) && !(isQuantity(target) && /^[a-z&{"|-]$/i.test(key) && !(key === '-' && 'signed' in target.dataset))

/** Remembers what stands in a field, and gives the way to put it back. */
function remember(field: Field) {
  const { value, selectionStart, selectionEnd } = field
  const detail = performance.now()
  return () => {
    if (field.value === value) return
    field.value = value
    // Fields for numbers have no selection.
    if (selectionStart !== null) field.setSelectionRange(selectionStart, selectionEnd)
    field.dispatchEvent(new CustomEvent('input', { bubbles: true, detail }))
  }
}

/** Since when a field has held the scan that this event takes out of it again. Nothing: somebody has typed. */
export const scannedSince = ({ isTrusted, detail }: UIEvent) => (isTrusted ? undefined : detail)

/**
 * A code that a screen takes leaves no trace in the field that has the focus; one that nobody takes stays there as text. In a
 * field for quantities it never does: the digits of a label would become part of the number.
 */
export const listenToKeystrokes: Host['onScanEngine'] = receive => {
  const reader = keystrokeReader<() => void>()

  function pressed(event: KeyboardEvent) {
    const { target, timeStamp } = event
    const mark = () => (isField(target) ? remember(target) : () => {})
    const { isWithin, code, mark: putBack } = reader.press(event, mark, mayType(event.key, target))
    const drop = () => {
      event.preventDefault()
      event.stopImmediatePropagation()
    }
    // On a button, a space or an Enter of the scanner would be a tap, and answer an open question with "确定".
    if (isWithin && /^( |Enter)$/.test(event.key) && !isField(target)) drop()
    if (code === undefined || isMeasured(code, target)) return
    const isSearch = isField(target) && target.type === 'search'
    const mayStay = isField(target) && !isQuantity(target)
    const isTaken = receive(code, timeStamp, mayStay)
    if (isTaken || !isSearch) drop()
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
