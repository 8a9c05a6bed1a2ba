import { reactive } from 'vue'
import { usePlaceChoice } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { scanCode } from '@/kit/device'
import { allAnswered } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { showLine } from '../documents/showLine'
import type { StockMoveMaterial } from '../service'
import type { StockMoveEdition } from './edition'
import { emptyMove, formOf, moveBody, type MoveForm, type MoveLine } from './move'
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
  const { query, openForResult, leaveWith } = usePage<{ moveNo: string }>()
  const form = reactive(emptyMove()) as MoveForm
  const refuse = (text: string) => toast(text, stage.refusal)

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
      changed: (from, how) => from === 'factoryCode' && edition.emptiedBy.includes(how) && form.lines.splice(0),
    }),
    in: usePlaceChoice(() => form.in, edition.places, { side: '移入' }),
  }

  function add(stock: StockMoveMaterial[]) {
    // Only a stored line has an id: that of a stock record must not pass for one.
    const lines = stock.map(entry => ({ ...edition.lineFrom(entry, form), id: undefined }))
    addLines(form.lines, lines, edition.lineKey)
    const wanted = lines.length && edition.lineKey(lines[0] as MoveLine)
    // New or there already: the user wants to see it.
    void showLine(
      form.lines.find(entry => edition.lineKey(entry) === wanted),
      { behavior: 'smooth', block: 'center' },
    )
  }

  async function addMaterials(barcode?: string) {
    // What there is to choose depends on the place, which may still be looked up or picked.
    await allAnswered()
    if (openChoice.value) return
    const fault = firstFailure(edition.choiceRules, form)
    if (fault) return refuse(fault)
    const chosen = await openForResult<StockMoveMaterial[]>('handleDataItem', './selectItem', edition.choiceQuery(form, barcode))
    if (chosen) add(chosen)
  }

  async function scanWl(scanned?: string) {
    const outWarehouseCode = form.out.warehouseCode
    if (!outWarehouseCode) return refuse('请先选择移出仓库！')
    const code = scanned ?? (await scanCode())
    if (!code) return
    if (edition.repeated && form.lines.some(({ batchNo }) => batchNo === code)) return refuse(edition.repeated)
    const { data } = await service.queryStockMoveItem({ [edition.scanned]: code, outWarehouseCode })
    // Stock of another warehouse must not get among the lines.
    if (outWarehouseCode !== form.out.warehouseCode) return
    if (data) add([data])
    else refuse('暂无数据')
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
      const body = moveBody(form, status, edition.toDetail)
      const saved = await book<unknown>(() => (form.moveNo ? service.updateStockMove(body) : service[edition.create](body)))
      if (saved) await leaveWith(edition.savedText(status), { duration: stage.thanks })
    },
    [stored],
  )

  useScanKey(form, places, scanWl, () => !busy.value)

  return { form, stored, places, add, addMaterials, scanWl, removeLine, handleSave, busy, refuse }
}
