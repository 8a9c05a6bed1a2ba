import { nextTick, ref, type Ref } from 'vue'
import { scanCode, usePdaScan } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import { readScan, type Scan } from '@/utils/readScan'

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
  /** A label that does not belong here: what is said of it. */
  foreign?(label: Record<string, unknown>): string | undefined
  mayRepeat?(): boolean
  isOpen?(): boolean
}

/** Batch or serial numbers that are typed or scanned one after the other. */
export function useNumberList<Entry extends { batchNo?: string } | { serialNo: string }>(options: NumberList<Entry>) {
  const { field, start, create, unreadable, resolve, foreign, mayRepeat, isOpen } = options
  const entries = ref(start) as Ref<Entry[]>
  const typed = ref('')
  const numberOf = (entry: Entry) => (entry as Record<string, unknown>)[field]

  async function push(entry: Entry) {
    entries.value.push(entry)
    await nextTick()
    const rows = document.querySelectorAll('[data-number]')
    rows[rows.length - 1]?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  function add(number: string, isScanned = false): boolean {
    const isKnown = !mayRepeat?.() && entries.value.some(entry => numberOf(entry) === number)
    if (isKnown) toast(words[field].repeated)
    else void push(create(number, isScanned))
    return !isKnown
  }

  function addTyped() {
    const number = typed.value.trim()
    if (!number) toast(words[field].missing)
    else if (add(number)) typed.value = ''
  }

  /** Before the list is sent: a number that still stands in the field belongs to it. False: the user was told why not. */
  function isComplete(): boolean {
    if (typed.value.trim()) addTyped()
    return !typed.value.trim()
  }

  async function scan(scanned?: string) {
    const code = scanned ?? (await scanCode())
    if (code === undefined) return
    const label = readScan(code)
    if (label.kind === 'function' && resolve) {
      const number = await resolve(label)
      if (number) add(number, true)
      return
    }
    const record = label.kind === 'record' ? label.record : {}
    const refusal = record[field] ? foreign?.(record) : unreadable
    if (refusal) toast(refusal, { duration: 2500 })
    else add(String(record[field]), true)
  }
  usePdaScan(scan, isOpen)

  const remove = (entry: Entry) => (entries.value = entries.value.filter(other => other !== entry))

  return { entries, typed, push, addTyped, isComplete, scan, remove }
}
