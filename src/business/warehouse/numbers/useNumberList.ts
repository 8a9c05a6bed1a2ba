import { nextTick } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { turnsOf } from '@/kit/turns'
import { mayBeLabel, readScan, type Scan } from '@/utils/readScan'
import { otherMaterial } from './batchRows'
import { useEntered } from './useEntered'

const words = {
  batchNo: { missing: '请先填写批次号', repeated: '批次号添加重复' },
  serialNo: { missing: '请先填写序列号', repeated: '序列号添加重复' },
}

interface NumberList<Entry> {
  /** The field with the number, of the entries and of their labels. */
  field: keyof typeof words
  start: Entry[]
  create(number: string, isScanned: boolean): Entry
  /** Said of a label that names none. */
  unreadable: string
  /** Business codes lead to a number as well; nothing when the user was told why not. */
  resolve?(label: Extract<Scan, { kind: 'function' }>): Promise<string | undefined>
  /** Whose batches they are: those of two materials may have the same number. */
  materialNo?: string
  mayRepeat?(): Promise<boolean>
  isOpen?(): boolean
}

/** Batch or serial numbers that are typed or scanned one after the other. */
export function useNumberList<Entry extends { batchNo?: string } | { serialNo: string }>(options: NumberList<Entry>) {
  const { field, start, create, unreadable, resolve, materialNo, mayRepeat, isOpen } = options
  const { entries, typed, fill, wasKept } = useEntered(start)
  const isListed = (number: string) => entries.value.some(entry => (entry as Record<string, unknown>)[field] === number)

  async function push(entry: Entry) {
    entries.value.push(entry)
    await nextTick()
    const rows = document.querySelectorAll('[data-number]')
    rows[rows.length - 1]?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  /** The number that a label names; nothing when the user was told why there is none. */
  async function numberOn(code: string): Promise<string | undefined> {
    const label = readScan(code)
    if (label.kind === 'function' && resolve) return resolve(label)
    const record = label.kind === 'record' ? label.record : {}
    const isForeign = !!materialNo && !!record.materialNo && String(record.materialNo) !== materialNo
    const refusal = !record[field] ? unreadable : isForeign && otherMaterial(materialNo)
    return refusal ? void refuse(refusal, { duration: 2500 }) : String(record[field])
  }

  /** False: the user was told why not. */
  const add = (text: string, isScanned: boolean) =>
    turnsOf(options).add(
      async () => {
        const number = isScanned ? await numberOn(text) : text
        return number ? { number, isFree: !!(await mayRepeat?.()) } : undefined
      },
      ({ number, isFree }) => {
        if (isFree || !isListed(number)) return void push(create(number, isScanned))
        refuse(words[field].repeated)
        return false
      },
    )

  async function addTyped(): Promise<boolean> {
    const text = typed.value.trim()
    if (!text) {
      refuse(words[field].missing)
      return false
    }
    // A scanner may have left a label in the field, or a part of one: nothing that could be mended there.
    const isScanned = mayBeLabel(text)
    if (isScanned) typed.value = ''
    const isAdded = await add(text, isScanned)
    if (isAdded && typed.value.trim() === text) typed.value = ''
    return isAdded
  }

  /** Before the list is sent: a number that still stands in the field belongs to it. False: the user was told why not. */
  async function isComplete(): Promise<boolean> {
    const text = typed.value.trim()
    return !text || (isListed(text) && !(await mayRepeat?.())) || addTyped()
  }

  async function scan(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (code === undefined) return
    // A part of the label may have gone into the field.
    if (mayBeLabel(typed.value)) typed.value = ''
    await add(code, true)
  }
  usePdaScan(scan, isOpen)

  const remove = (entry: Entry) => (entries.value = entries.value.filter(other => other !== entry))

  return { entries, typed, fill, wasKept, push, addTyped, isComplete, scan, remove }
}
