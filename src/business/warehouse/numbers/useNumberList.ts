import { nextTick } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { actionQueueOf } from '@/kit/actionQueue'
import { mayBeLabel, readScan, type Scan } from '@/utils/readScan'
import { otherMaterialText } from './batchRows'
import { useEntryList } from './useEntryList'

const messages = {
  batchNo: { missing: '请先填写批次号', repeated: '批次号添加重复' },
  serialNo: { missing: '请先填写序列号', repeated: '序列号添加重复' },
}

interface NumberList<Entry> {
  /** Field that contains the number, both in entries and in labels. */
  field: keyof typeof messages
  start: Entry[]
  create(number: string, isScanned: boolean): Entry
  /** Error message for a label without a number. */
  unreadable: string
  /** Looks up the number for a business code. Undefined if there is none; the user has been told the reason then. */
  findNumber?(label: Extract<Scan, { kind: 'function' }>): Promise<string | undefined>
  /** Material of the batches. Labels of other materials are refused, since batches of two materials may have the same number. */
  materialNo?: string
  mayRepeat?(): Promise<boolean>
  isOpen?(): boolean
}

/** List of batch or serial numbers that are typed or scanned. */
export function useNumberList<Entry extends { batchNo?: string } | { serialNo: string }>(options: NumberList<Entry>) {
  const { field, start, create, unreadable, findNumber, materialNo, mayRepeat, isOpen } = options
  const { entries, inputText, fill, markSaved } = useEntryList(start)
  const isListed = (number: string) => entries.value.some(entry => (entry as Record<string, unknown>)[field] === number)

  async function push(entry: Entry) {
    entries.value.push(entry)
    await nextTick()
    const rows = document.querySelectorAll('[data-number]')
    rows[rows.length - 1]?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  /** Reads the number on a label. Undefined if there is none; the user has been told the reason then. */
  async function numberOn(code: string): Promise<string | undefined> {
    const label = readScan(code)
    if (label.kind === 'function' && findNumber) return findNumber(label)
    const record = label.kind === 'record' ? label.record : {}
    const isForeign = !!materialNo && !!record.materialNo && String(record.materialNo) !== materialNo
    const refusal = !record[field] ? unreadable : isForeign && otherMaterialText(materialNo)
    return refusal ? void showError(refusal, { duration: 2500 }) : String(record[field])
  }

  /** Adds a number. Returns false if it was refused; the user has been told the reason then. */
  const add = (text: string, isScanned: boolean) =>
    actionQueueOf(options).addEntry(
      async () => {
        const number = isScanned ? await numberOn(text) : text
        return number ? { number, canRepeat: !!(await mayRepeat?.()) } : undefined
      },
      ({ number, canRepeat }) => {
        if (canRepeat || !isListed(number)) return void push(create(number, isScanned))
        showError(messages[field].repeated)
        return false
      },
    )

  async function addTypedNumber(): Promise<boolean> {
    const text = inputText.value.trim()
    if (!text) {
      showError(messages[field].missing)
      return false
    }
    // A scanner may have typed a label, or a part of one, into the field. The user cannot correct that by hand.
    const isScanned = mayBeLabel(text)
    if (isScanned) inputText.value = ''
    const isAdded = await add(text, isScanned)
    if (isAdded && inputText.value.trim() === text) inputText.value = ''
    return isAdded
  }

  /** To be called before the list is sent: adds the number that is still in the input field. Returns false if it was refused. */
  async function completeEntries(): Promise<boolean> {
    const text = inputText.value.trim()
    return !text || (isListed(text) && !(await mayRepeat?.())) || addTypedNumber()
  }

  async function scan(scannedText?: string) {
    const code = scannedText ?? (await scanCode())
    if (code === undefined) return
    // Part of the label may have been typed into the field.
    if (mayBeLabel(inputText.value)) inputText.value = ''
    await add(code, true)
  }
  usePdaScan(scan, isOpen)

  const remove = (entry: Entry) => (entries.value = entries.value.filter(other => other !== entry))

  return { entries, inputText, fill, markSaved, push, addTypedNumber, completeEntries, scan, remove }
}
