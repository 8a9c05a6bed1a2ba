import { reactive } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { allAnswered } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { refuse as showRefusal, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { firstFailure, firstFaulty } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { stockMove, stockToMove } from '../links'
import { materialOn } from '../documents/materialOn'
import { showLine } from '../documents/showLine'
import type { StockMoveMaterial } from '../service'
import { batchNoIn } from '../stockQuery/batchNoIn'
import type { StockMoveEdition } from './edition'
import { emptyMove, formOf, moveBody, type StockMove, type MoveLine, type NewLine } from './move'
import { useScanKey } from './useScanKey'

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
export function useStockMove(edition: StockMoveEdition, stage: MoveStage) {
  const { service } = edition
  const { query, ask, leaveWith } = usePage(stockMove)
  const form = reactive(emptyMove()) as StockMove
  const refuse = (text: string) => showRefusal(text, stage.refusal)

  const stored = useReply(
    async (moveNo: string | undefined) => {
      if (!moveNo) return edition.start()
      const { data } = await service.queryStockMove({ moveNo })
      return data && formOf({ ...data, moveNo }, edition.toLine)
    },
    null,
    document => Object.assign(form, document),
  )
  void stored.ask(query.moveNo)

  const places = {
    out: usePlaceChoice(() => form.out, edition.places, {
      side: '移出',
      form,
      refuse,
      changed(from, how) {
        if (from !== 'factoryCode' || !edition.emptiedBy.includes(how)) return
        // Stock of another place must not get among the lines.
        turnsOf(form).leave()
        form.lines.splice(0)
      },
    }),
    in: usePlaceChoice(() => form.in, edition.places, { side: '移入', form, refuse }),
  }

  /** `from`: the form as it was when the stock was asked for, since it may lie there. */
  function add(stock: StockMoveMaterial[], from: StockMove = form, keyOf = edition.stockKey) {
    // Only a stored line has an id: that of a stock record must not pass for one.
    const lines = stock.map(entry => ({ ...edition.lineFrom(entry, from), id: undefined }))
    const keyOfLine = (line: NewLine) => keyOf({ ...line, ...line.out })
    addLines(form.lines, lines, keyOfLine)
    const wanted = lines.length && keyOfLine(lines[0])
    // New or there already: the user wants to see it.
    void showLine(
      form.lines.find(entry => keyOfLine(entry) === wanted),
      { behavior: 'smooth', block: 'center' },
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

  async function scanWl(scanned?: string) {
    if (scanned === undefined && !form.out.warehouseCode) return refuse('请先选择移出仓库！')
    const text = scanned ?? (await scanCode())
    if (!text) return
    const code = edition.scanned === 'batchNo' ? batchNoIn(text) : materialOn(text)
    if (!code) return refuse('暂无数据')
    await turnsOf(form).add(
      async () => {
        const from = { ...form, out: { ...form.out }, in: { ...form.in } }
        const outWarehouseCode = from.out.warehouseCode
        if (!outWarehouseCode) return void refuse('请先选择移出仓库！')
        if (edition.repeated && form.lines.some(({ batchNo }) => batchNo === code)) return void refuse(edition.repeated)
        const { data } = await service.queryStockMoveItem({ [edition.scanned]: code, outWarehouseCode })
        return data ? { data, from } : void refuse('暂无数据')
      },
      ({ data, from }) => add([data], from, edition.scannedKey),
    )
  }

  async function removeLine(line: MoveLine) {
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
      if (!(await settled())) return
      const fault = firstFailure(edition[stage.rules], form)
      if (fault) return refuse(fault)
      const faulty = firstFaulty(edition.lineRules, form.lines)
      if (faulty) {
        void showLine(faulty.entry)
        return refuse(faulty.fault)
      }
      const body = moveBody(form, status, edition.toDetail)
      const saved = await book<unknown>(() => (form.moveNo ? service.updateStockMove(body) : service[edition.create](body)))
      if (saved) await leaveWith(edition.savedText(status), { duration: stage.thanks })
    },
    [stored],
  )

  // What is scanned before the document has come would be lost with it.
  useScanKey(form, places, scanWl, () => !busy.value && !!stored.data)

  return { form, stored, places, add, addMaterials, scanWl, removeLine, handleSave, busy, refuse }
}
