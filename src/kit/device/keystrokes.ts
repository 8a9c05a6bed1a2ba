import type { Host } from './host'

/** Usual time between two keys of a scan, in milliseconds. Nobody types a whole code and Enter at this pace. */
const pace = 50
/** On a busy device some keys come later. Nobody types something and then scans within this time. */
const longestPause = 200
/** Longest pause within what is certainly a scan. */
const longestWait = 1000
const minLength = 3

type Stroke = Pick<KeyboardEvent, 'key' | 'keyCode' | 'timeStamp' | 'isComposing' | 'repeat' | 'ctrlKey' | 'altKey' | 'metaKey'>

/** Keys that followed one another at the pace of a scanner. */
interface Run<Mark> {
  text: string
  /** Number of keys without the first one, which follows a pause, and without repeats of a key that is held down. */
  keys: number
  /** Whether nobody can have typed them, so that they must be a scan. */
  isSure: boolean
  mark: Mark
}

/**
 * The scan that ends with these runs, if there is one. Most of its keys come fast; where nobody can type, all keys belong to it.
 */
function scanOf<Mark>(runs: Run<Mark>[]): { code: string; mark: Mark } | undefined {
  const keys = runs.reduce((sum, run) => sum + run.keys, 0)
  const firstRun = runs.findIndex(run => run.isSure || run.keys > 0)
  const scanRuns = firstRun > Math.max(1, keys / 4) ? runs.slice(firstRun) : runs
  const code = scanRuns.map(({ text }) => text).join('')
  const isTyped = !scanRuns.some(({ isSure }) => isSure) && (keys < minLength || scanRuns.length - 1 > keys / 2)
  return isTyped || code.length < minLength ? undefined : { code, mark: scanRuns[0].mark }
}

/** Tells the keystrokes of a built-in scanner from those of a person. */
export function keystrokeReader<Mark = void>() {
  let runs: Run<Mark>[] = []
  let lastKeyTime = -Infinity
  let isUnnamedKey = false

  return {
    /**
     * Handles a key. `mark` saves the state before it, and `mayType` tells whether a person can type it there. If the key ends a
     * scan, returns the code and the state saved before its first key.
     */
    press(stroke: Stroke, mark: () => Mark, mayType = true): { isWithin: boolean; code?: string; mark?: Mark } {
      const wait = stroke.timeStamp - lastKeyTime
      lastKeyTime = stroke.timeStamp
      // After a scanner that sends no Enter, the user may press it.
      const isSurelyScan = runs.some(({ isSure, keys }) => isSure || (keys > 1 && stroke.key !== 'Enter'))
      if (wait > (isSurelyScan ? longestWait : longestPause)) runs = []
      const isWithin = wait <= pace || runs.some(({ keys }) => keys > 0)
      if (wait > pace || !runs.length) runs.push({ text: '', keys: 0, isSure: false, mark: mark() })
      else if (!stroke.repeat) runs[runs.length - 1].keys += 1
      const run = runs[runs.length - 1]
      run.isSure ||= !mayType
      // An input method hides the name of the key. Its own Enter only accepts a proposal.
      isUnnamedKey = stroke.isComposing || stroke.keyCode === 229
      if (isUnnamedKey) return { isWithin }
      if (stroke.key === 'Enter') {
        const scan = scanOf(runs)
        runs = []
        return { isWithin, ...scan }
      }
      // The keys in the next field do not belong to earlier ones.
      if (stroke.key === 'Tab') runs = []
      const isCharacter = [...stroke.key].length === 1 && !stroke.repeat && !stroke.ctrlKey && !stroke.altKey && !stroke.metaKey
      if (isCharacter) run.text += stroke.key
      return { isWithin }
    },
    /**
     * Handles the text that an input method has written into a field. A scanner writes one character for each key; a longer text
     * was chosen by a person.
     */
    write(text: string) {
      if (isUnnamedKey && [...text].length === 1) runs[runs.length - 1].text += text
      isUnnamedKey = false
    },
  }
}

type Field = HTMLInputElement | HTMLTextAreaElement
/** Whether a person can type there. */
const isField = (target: unknown): target is Field =>
  (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) && !target.readOnly

const isQuantity = (field: Field) => field.inputMode === 'decimal'
/** Whether the code is a measured value: calipers type as fast as a scanner. */
const isMeasured = (code: string, target: unknown) => isField(target) && 'signed' in target.dataset && /^-?[\d.]+$/.test(code)
/**
 * Whether a person can type the key there. Quantity fields take no letters and none of the signs of labels, and a minus only
 * where negative values are allowed.
 */
const mayType = (key: string, target: unknown) =>
  isField(target) && !(isQuantity(target) && /^[a-z&{"|-]$/i.test(key) && !(key === '-' && 'signed' in target.dataset))

/** Saves the content of a field, and returns a function that restores it. */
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

/** For the input event that removes a scanned code from its field: when the scan began. Undefined if the user has typed. */
export const scannedSince = ({ isTrusted, detail }: UIEvent) => (isTrusted ? undefined : detail)

/**
 * Removes a code from the focused field if a screen takes it; otherwise it stays there as text. Quantity fields never keep it,
 * since the digits of a label would become part of the number.
 */
export const listenToKeystrokes: Host['onScanEngine'] = receive => {
  const reader = keystrokeReader<() => void>()

  function handleKey(event: KeyboardEvent) {
    const { target, timeStamp } = event
    const mark = () => (isField(target) ? remember(target) : () => {})
    const { isWithin, code, mark: putBack } = reader.press(event, mark, mayType(event.key, target))
    const suppressKey = () => {
      event.preventDefault()
      event.stopImmediatePropagation()
    }
    // On a button, a space or Enter of the scanner would be a tap, and would answer an open question with "确定".
    if (isWithin && /^( |Enter)$/.test(event.key) && !isField(target)) suppressKey()
    if (code === undefined || isMeasured(code, target)) return
    const isSearch = isField(target) && target.type === 'search'
    const mayStay = isField(target) && !isQuantity(target)
    const isTaken = receive(code, timeStamp, mayStay)
    if (isTaken || !isSearch) suppressKey()
    if (isTaken || !mayStay) putBack!()
  }

  // The tests of plain functions run without a document.
  globalThis.document?.addEventListener('keydown', handleKey, true)
  globalThis.document?.addEventListener(
    'beforeinput',
    event => event.inputType === 'insertText' && reader.write(event.data ?? ''),
    true,
  )
}
