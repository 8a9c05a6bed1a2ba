import { deleteFromForm } from '@/components/lists/deleteAndLook'
import { showLine } from '@/components/lists/showLine'
import { usePlaceChoice } from '@/components/places'
import { begunOnce } from '@/kit/begunOnce'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { allAnswered } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { refuse as showRefusal, type toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { firstFailure, firstFaulty } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { stockMove, stockToMove } from '../links'
import type { StockMoveMaterial } from '../service'
import { stockFigures } from '../stockFigures'
import type { MoveFormEdition } from './edition'
import { emptyMove, formOf, moveBody, moveQuantities, type StockMove, type MoveLine, type NewLine } from './move'
import { moved, useScanKey } from './useScanKey'

/** How far a document has come decides how it is saved and how its form speaks. */
export interface MoveStage {
  title: string
  rules: 'rules' | 'laterRules'
  /** The buttons, with the status that each asks for; without one the document keeps its own. */
  actions: [label: string, status?: string][]
  /** How refusals look, and how long they stay. */
  refusal?: Parameters<typeof toast>[1]
  /** How long the user sees that it was saved. */
  thanks?: number
}

/** A stock move that is being written: new, or loaded by the number in the page's address. */
export function useMoveForm<Line extends MoveLine>(edition: MoveFormEdition<Line>, stage: MoveStage) {
  const { service, words = moved } = edition
  const { query, ask, leaveWith } = usePage(stockMove)
  const refuse = (text: string) => showRefusal(text, stage.refusal)

  const start = begunOnce(edition.start)
  async function load() {
    const { moveNo } = query
    if (!moveNo) return start()
    const { data } = await service.queryStockMove({ moveNo })
    return data && formOf({ ...data, moveNo }, edition.toLine)
  }
  const keyOfLine = (line: NewLine, keyOf = edition.stockKey) => keyOf({ ...line, ...line.out })
  const {
    stored,
    draft: form,
    isOpen,
    fill,
    wasKept,
  } = useDraft(load, document => document, {
    start: emptyMove() as StockMove<Line>,
    // What was submitted before is mended on a page of its own.
    phaseOf: ({ status }) => stage.rules === 'laterRules' || (status || 'newing') === 'newing',
    closed: '单据已提交，不能再修改',
    keyOf: (line: Line) => line.row_id && keyOfLine(line),
    together: [moveQuantities],
    besides: stockFigures,
  })

  const of = (side: 'out' | 'in') => ({ ...words, side: words[side], form, refuse })
  const places = {
    out: usePlaceChoice(() => form.out, edition.places, {
      ...of('out'),
      changed(from, how) {
        if (from !== 'factoryCode' || !edition.emptiedBy.includes(how)) return
        // Stock of another place must not get among the lines.
        turnsOf(form).leave()
        form.lines.splice(0)
      },
    }),
    in: usePlaceChoice(() => form.in, edition.places, of('in')),
  }

  /** `from`: the form as it was when the stock was asked for, since it may lie there. */
  function add(stock: StockMoveMaterial[], from: StockMove<Line> = form, keyOf = edition.stockKey) {
    // Only a stored line has an id: that of a stock record must not pass for one.
    const lines = stock.map(entry => ({ ...edition.lineFrom(entry, from), id: undefined }))
    const key = (line: NewLine) => keyOfLine(line, keyOf)
    addLines(form.lines, lines, key)
    const wanted = lines.length && key(lines[0])
    // New or there already: the user wants to see it.
    void showLine(
      form.lines.find(entry => key(entry) === wanted),
      { behavior: 'smooth' },
    )
  }

  async function addMaterials(barcode?: string) {
    // What there is to choose depends on the place, which may still be looked up or picked.
    await allAnswered()
    if (openChoice.value) return
    const fault = firstFailure(edition.choiceRules, form)
    if (fault) return refuse(fault)
    const chosen = await ask(stockToMove, edition.choiceQuery(form, barcode))
    if (chosen) add(chosen)
  }

  const { run: removeLine, busy: lineLeaves } = useSubmit(async ({ id, row_id }: Line) => {
    const isIt = (line: Line) => line.row_id === row_id
    const { deleteLine } = edition
    if (!id || !deleteLine) form.lines = form.lines.filter(line => !isIt(line))
    else await deleteFromForm({ stored, fill }, form, 'lines', isIt, () => deleteLine({ detailIds: [id] }))
  })

  async function mayBeMeant() {
    const doubtful = form.lines.filter(line => edition.overlooked?.(line))
    if (!doubtful.length) return true
    const count = doubtful.length > 1 ? `（共${doubtful.length}行）` : ''
    const isMeant = await askUser(`${edition.overlooked!(doubtful[0])}${count}，是否继续？`)
    if (!isMeant) void showLine(doubtful[0])
    return isMeant
  }

  const book = useBooking()
  const { run: handleSave, busy } = useSubmit(
    async (status: string = form.status) => {
      // A place, a line or its removal that is under way belongs to the document. Where it failed, or leaves something to pick, the
      // user decides anew.
      const seen = [...form.lines]
      if (!(await settled(() => seen.map(({ outMoveQuantity, moveQuantity }) => [outMoveQuantity, moveQuantity])))) return
      const fault = firstFailure(edition[stage.rules], form)
      if (fault) return refuse(fault)
      const faulty = firstFaulty(edition.lineRules, form.lines)
      if (faulty) {
        void showLine(faulty.entry)
        return refuse(faulty.fault)
      }
      if (status !== 'newing' && !(await mayBeMeant())) return
      const body = { ...moveBody(form, status, edition.toDetail), ...edition.more?.(form) }
      const send = (): Promise<unknown> => (form.moveNo ? service.updateStockMove(body) : service[edition.create](body))
      // A draft that is there already moves nothing, however often it is sent.
      const saved = await (form.moveNo && status === 'newing' ? send() : book(send))
      if (!saved) return
      wasKept()
      await leaveWith(edition.savedText(status), { duration: stage.thanks, answer: true })
    },
    [stored],
  )

  /** What is scanned before the document has come would be lost with it. */
  const onScan = (take: (code: string) => Promise<unknown>) =>
    useScanKey(form, places, take, () => !busy.value && !!stored.data && isOpen.value, words)

  return { form, words, stored, isOpen, places, add, addMaterials, onScan, removeLine, lineLeaves, handleSave, busy, refuse }
}

export type MoveInHand<Line extends MoveLine> = ReturnType<typeof useMoveForm<Line>>
