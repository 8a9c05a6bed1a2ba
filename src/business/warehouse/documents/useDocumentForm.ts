import { computed } from 'vue'
import { placeLevels } from '@/components/places'
import { callOnce } from '@/kit/callOnce'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { deWeight, isSameId } from '@/utils/tool'
import type { InventoryItem } from '../service/index'
import { stockFigures } from '../stockFigures'
import type { DraftHead, DocumentFormKind, DraftRow } from './documentForm'

/** Form for a document that the user enters: a new one, or the stored one named in the page address. */
export function useDocumentForm<Head extends DraftHead, Line extends DraftRow, Item = InventoryItem>(
  kind: DocumentFormKind<Head, Line, Item>,
) {
  const { query, toastAndGoBack } = usePage(kind.link)
  const key = (query.item ?? query)[kind.key] ?? ''
  /** Whether `kind.by` identifies the lines. Their ids do not if the service assigns new ones with each save. */
  let hasUniqueKeys = false
  async function open() {
    const document = await kind.open(key)
    const lineKeys = (document?.lines ?? []).map(line => line[kind.lineKeyField])
    hasUniqueKeys = kind.lineKeyField !== 'row_id' && new Set(lineKeys).size === lineKeys.length
    return document
  }
  /** `form` is empty until the document has been loaded. */
  const {
    stored,
    draft: form,
    isOpen,
    fill,
    markSaved,
  } = useDraft(key ? open : callOnce(open), document => document, {
    phaseOf: ({ head }) => (head.status || 'draft') === 'draft',
    closedMessage: '单据已提交，不能再修改',
    keyOf: (line: Line) => (hasUniqueKeys && line.row_id ? line[kind.lineKeyField] : undefined),
    fieldGroups: [placeLevels, kind.figures ?? []],
    ignoredFields: stockFigures,
  })

  /** Adds materials that the document does not list yet. Returns the line of the first one, so that the page can scroll to it. */
  function addMaterials(items: Item[], head = form.head) {
    const { lines } = form
    // A material that was selected at two places occurs twice.
    const newLines = items.map(item => kind.lineFrom(item, head))
    lines.push(...deWeight(lines, newLines, kind.lineKeyField))
    return newLines.length ? lines.find(line => isSameId(line[kind.lineKeyField], newLines[0][kind.lineKeyField])) : undefined
  }

  function removeLine(line: Line) {
    form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id)
    if (line.id) form.removedLines.push(line)
  }

  const book = useBooking()
  async function save(isDraft: boolean, successText: (msg?: string) => string) {
    const send = () => kind.save(form, isDraft, key)
    // Saving an existing draft books nothing, however often it is sent.
    const reply = await (key && isDraft ? send() : book(send))
    if (!reply) return
    markSaved()
    await toastAndGoBack(successText(reply.msg), { answer: true })
  }

  /**
   * Buttons that save or submit the document. `busy` locks the form while they are at work, and once a colleague has submitted
   * it.
   */
  function useHandingIn(action: (isDraft: boolean) => Promise<unknown>) {
    const { run: handIn, busy } = useSubmit(action, [stored])
    return { handIn, busy: computed(() => busy.value || !isOpen.value) }
  }

  return { isNew: !key, stored, form, isOpen, fill, addMaterials, removeLine, save, useHandingIn }
}
