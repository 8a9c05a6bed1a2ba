import { computed } from 'vue'
import { useBooking } from '@/kit/booking'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { deWeight } from '@/utils/tool'
import type { InventoryItem } from '../service'
import type { WrittenDocument, WrittenKind, WrittenLine } from './written'

/** A document that is written by hand: new, or loaded by the key in the address of its page. */
export function useWrittenDocument<Head, Line extends WrittenLine>(kind: WrittenKind<Head, Line>) {
  const { query, leaveWith } = usePage(kind.link)
  const key = query[kind.key] ?? ''
  const stored = useReply<WrittenDocument<Head, Line> | null>(() => kind.open(key), null)
  /** Only there once the document has come. */
  const form = computed(() => stored.data!)
  void stored.ask()

  /** Adds those that are not listed yet, with what the head said by then. The line of the first is what the user wants to see. */
  function addMaterials(items: InventoryItem[], head = form.value.head) {
    const { lines } = form.value
    // A material that was ticked at two places comes twice.
    const added = items.map(item => kind.lineFrom(item, head))
    lines.push(...deWeight(lines, added, 'materialNo'))
    return lines.find(({ materialNo }) => materialNo === added[0]?.materialNo)
  }

  function removeLine(line: Line) {
    form.value.lines = form.value.lines.filter(({ row_id }) => row_id !== line.row_id)
    form.value.removed.push(line)
  }

  const book = useBooking()
  async function save(isDraft: boolean, thanks: (msg?: string) => string) {
    const saved = await book(() => kind.save(form.value, isDraft, key))
    if (saved) await leaveWith(thanks(saved.msg), { answer: true })
  }

  return { isNew: !key, stored, form, addMaterials, removeLine, save }
}
