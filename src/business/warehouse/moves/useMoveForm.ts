import { showLine } from '@/components/lists/showLine'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { allAnswered } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { refuse as showRefusal, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { firstFailure, firstFaulty } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { stockMove, stockToMove } from '../links'
import type { StockMoveMaterial } from '../service'
import type { MoveFormEdition } from './edition'
import { emptyMove, formOf, moveBody, type StockMove, type MoveLine, type NewLine } from './move'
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

  async function load() {
    const { moveNo } = query
    if (!moveNo) return edition.start()
    const { data } = await service.queryStockMove({ moveNo })
    return data && formOf({ ...data, moveNo }, edition.toLine)
  }
  const { stored, draft: form, wasKept } = useDraft(load, document => document, { start: emptyMove() as StockMove<Line> })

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
    const keyOfLine = (line: NewLine) => keyOf({ ...line, ...line.out })
    addLines(form.lines, lines, keyOfLine)
    const wanted = lines.length && keyOfLine(lines[0])
    // New or there already: the user wants to see it.
    void showLine(
      form.lines.find(entry => keyOfLine(entry) === wanted),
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

  async function removeLine(line: Line) {
    if (line.id && edition.deleteLine) {
      const { msg } = await edition.deleteLine({ detailIds: [line.id] })
      toast(msg || '操作成功', { icon: 'success' })
    }
    form.lines = form.lines.filter(({ row_id }) => row_id !== line.row_id)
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
      const body = { ...moveBody(form, status, edition.toDetail), ...edition.more?.(form) }
      const saved = await book<unknown>(() => (form.moveNo ? service.updateStockMove(body) : service[edition.create](body)))
      if (!saved) return
      wasKept()
      await leaveWith(edition.savedText(status), { duration: stage.thanks, answer: true })
    },
    [stored],
  )

  /** What is scanned before the document has come would be lost with it. */
  const onScan = (take: (code: string) => Promise<unknown>) =>
    useScanKey(form, places, take, () => !busy.value && !!stored.data, words)

  return { form, words, stored, places, add, addMaterials, onScan, removeLine, handleSave, busy, refuse }
}

export type MoveInHand<Line extends MoveLine> = ReturnType<typeof useMoveForm<Line>>
