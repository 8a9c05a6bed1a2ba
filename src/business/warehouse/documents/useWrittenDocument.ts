import { computed } from 'vue'
import { placeLevels } from '@/components/places'
import { begunOnce } from '@/kit/begunOnce'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { deWeight, isSameId } from '@/utils/tool'
import type { InventoryItem } from '../service'
import { stockFigures } from '../stockFigures'
import type { WrittenHead, WrittenKind, WrittenRow } from './written'

/** A document that is written by hand: new, or loaded by the key in the address of its page. */
export function useWrittenDocument<Head extends WrittenHead, Line extends WrittenRow, Item = InventoryItem>(
  kind: WrittenKind<Head, Line, Item>,
) {
  const { query, leaveWith } = usePage(kind.link)
  const key = (query.item ?? query)[kind.key] ?? ''
  /** Then it tells the lines apart also where the service writes them with new ids each time they are stored. */
  let isEachOnce = false
  async function open() {
    const document = await kind.open(key)
    const names = (document?.lines ?? []).map(line => line[kind.by])
    isEachOnce = kind.by !== 'row_id' && new Set(names).size === names.length
    return document
  }
  /** Empty until the document has come. */
  const {
    stored,
    draft: form,
    isOpen,
    fill,
    wasKept,
  } = useDraft(key ? open : begunOnce(open), document => document, {
    phaseOf: ({ head }) => (head.status || 'draft') === 'draft',
    closed: '单据已提交，不能再修改',
    keyOf: (line: Line) => (isEachOnce && line.row_id ? line[kind.by] : undefined),
    together: [placeLevels, kind.figures ?? []],
    besides: stockFigures,
  })

  /** Adds those that are not listed yet, with what the head said by then. The line of the first is what the user wants to see. */
  function addMaterials(items: Item[], head = form.head) {
    const { lines } = form
    // A material that was ticked at two places comes twice.
    const added = items.map(item => kind.lineFrom(item, head))
    lines.push(...deWeight(lines, added, kind.by))
    return added.length ? lines.find(line => isSameId(line[kind.by], added[0][kind.by])) : undefined
  }

  function removeLine(line: Line) {
    form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id)
    if (line.id) form.removed.push(line)
  }

  const book = useBooking()
  async function save(isDraft: boolean, thanks: (msg?: string) => string) {
    const send = () => kind.save(form, isDraft, key)
    // A draft that is there already books nothing, however often it is sent.
    const saved = await (key && isDraft ? send() : book(send))
    if (!saved) return
    wasKept()
    await leaveWith(thanks(saved.msg), { answer: true })
  }

  /** The buttons that keep it as a draft or hand it in. Meanwhile nothing is changed, nor once a colleague has handed it in. */
  function useHandingIn(action: (isDraft: boolean) => Promise<unknown>) {
    const { run: handIn, busy } = useSubmit(action, [stored])
    return { handIn, busy: computed(() => busy.value || !isOpen.value) }
  }

  return { isNew: !key, stored, form, isOpen, fill, addMaterials, removeLine, save, useHandingIn }
}
