import { deleteFromForm } from '@/components/lists/deleteEntries'
import { showLine } from '@/components/lists/showLine'
import { usePlaceChoice } from '@/components/places'
import { callOnce } from '@/kit/callOnce'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { askUser } from '@/kit/notices/dialog'
import { waitForOpenCalls } from '@/kit/notices/loading'
import { openChoice } from '@/kit/notices/pickOne'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError as showRefusal, type toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { firstFailure, firstFaulty } from '@/utils/rules'
import { addLines } from '@/utils/tool'
import { stockMove, stockToMove } from '../links'
import type { StockMoveMaterial } from '../service'
import { stockFigures } from '../stockFigures'
import type { MoveFormEdition } from './edition'
import { emptyMove, formOf, moveBody, moveQuantities, type StockMove, type MoveLine, type NewLine } from './move'
import { defaultPlaceNames, useScanKey } from './useScanKey'

/** Settings of the form that depend on the stage of the document. */
export interface MoveStage {
  title: string
  rules: 'rules' | 'submittedRules'
  /** Buttons with the status that they save. Without one, the document keeps its status. */
  actions: [label: string, status?: string][]
  /** Icon and duration of error messages. */
  refusal?: Parameters<typeof toast>[1]
  successDuration?: number
}

/** State and actions of a stock move form. The address contains the number of a stored document. */
export function useMoveForm<Line extends MoveLine>(edition: MoveFormEdition<Line>, stage: MoveStage) {
  const { service, placeNames = defaultPlaceNames } = edition
  const { query, ask, toastAndGoBack } = usePage(stockMove)
  const refuse = (text: string) => showRefusal(text, stage.refusal)

  const start = callOnce(edition.start)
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
    markSaved,
  } = useDraft(load, document => document, {
    start: emptyMove() as StockMove<Line>,
    // Submitted documents are corrected on a page of their own.
    phaseOf: ({ status }) => stage.rules === 'submittedRules' || (status || 'newing') === 'newing',
    closedMessage: '单据已提交，不能再修改',
    keyOf: (line: Line) => line.row_id && keyOfLine(line),
    fieldGroups: [moveQuantities],
    ignoredFields: stockFigures,
  })

  const placeOptions = (side: 'out' | 'in') => ({ ...placeNames, side: placeNames[side], form, refuse })
  const places = {
    out: usePlaceChoice(() => form.out, edition.places, {
      ...placeOptions('out'),
      onChange(from, how) {
        if (from !== 'factoryCode' || !edition.clearingChanges.includes(how)) return
        // Pending scans must not add stock of the former place.
        actionQueueOf(form).dropEntries()
        form.lines.splice(0)
      },
    }),
    in: usePlaceChoice(() => form.in, edition.places, placeOptions('in')),
  }

  /** Adds lines for stock. `from`: the form at the time of the request, which contains the place of the stock. */
  function add(stock: StockMoveMaterial[], from: StockMove<Line> = form, keyOf = edition.stockKey) {
    // The `id` of a stock record must not pass for the id of a stored line.
    const lines = stock.map(entry => ({ ...edition.lineFrom(entry, from), id: undefined }))
    const key = (line: NewLine) => keyOfLine(line, keyOf)
    addLines(form.lines, lines, key)
    const firstKey = lines.length && key(lines[0])
    // Show the line, whether it is new or was there before.
    void showLine(
      form.lines.find(entry => key(entry) === firstKey),
      { behavior: 'smooth' },
    )
  }

  async function addMaterials(barcode?: string) {
    // The available stock depends on the place, which may still be loading or being picked.
    await waitForOpenCalls()
    if (openChoice.value) return
    const fault = firstFailure(edition.choiceRules, form)
    if (fault) return refuse(fault)
    const selectedStock = await ask(stockToMove, edition.choiceQuery(form, barcode))
    if (selectedStock) add(selectedStock)
  }

  const { run: removeLine, busy: isDeleting } = useSubmit(async ({ id, row_id }: Line) => {
    const isRemovedLine = (line: Line) => line.row_id === row_id
    const { deleteLine } = edition
    if (!id || !deleteLine) form.lines = form.lines.filter(line => !isRemovedLine(line))
    else await deleteFromForm({ stored, fill }, form, 'lines', isRemovedLine, () => deleteLine({ detailIds: [id] }))
  })

  async function confirmOverlooked() {
    const overlookedLines = form.lines.filter(line => edition.quantityWarning?.(line))
    if (!overlookedLines.length) return true
    const count = overlookedLines.length > 1 ? `（共${overlookedLines.length}行）` : ''
    const isConfirmed = await askUser(`${edition.quantityWarning!(overlookedLines[0])}${count}，是否继续？`)
    if (!isConfirmed) void showLine(overlookedLines[0])
    return isConfirmed
  }

  const book = useBooking()
  const { run: handleSave, busy } = useSubmit(
    async (status: string = form.status) => {
      // Pending changes of places and lines belong to the document. If one fails or requires a choice, the user has to save
      // again.
      const initialLines = [...form.lines]
      if (!(await waitForLookups(() => initialLines.map(({ outMoveQuantity, moveQuantity }) => [outMoveQuantity, moveQuantity]))))
        return
      const fault = firstFailure(edition[stage.rules], form)
      if (fault) return refuse(fault)
      const invalidLine = firstFaulty(edition.lineRules, form.lines)
      if (invalidLine) {
        void showLine(invalidLine.entry)
        return refuse(invalidLine.fault)
      }
      if (status !== 'newing' && !(await confirmOverlooked())) return
      const body = { ...moveBody(form, status, edition.toDetail), ...edition.moreFields?.(form) }
      const send = (): Promise<unknown> => (form.moveNo ? service.updateStockMove(body) : service[edition.create](body))
      // Saving a stored draft again moves no stock, so it needs no protection against repeated requests.
      const reply = await (form.moveNo && status === 'newing' ? send() : book(send))
      if (!reply) return
      markSaved()
      await toastAndGoBack(edition.successText(status), { duration: stage.successDuration, answer: true })
    },
    [stored],
  )

  /**
   * Handles the codes of the scan key. Codes that are scanned earlier wait until the document is loaded, which would replace
   * their lines.
   */
  const onScan = (handleCode: (code: string) => Promise<unknown>) =>
    useScanKey(form, places, handleCode, () => !busy.value && !!stored.data && isOpen.value, placeNames)

  return { form, placeNames, stored, isOpen, places, add, addMaterials, onScan, removeLine, isDeleting, handleSave, busy, refuse }
}

export type MoveFormState<Line extends MoveLine> = ReturnType<typeof useMoveForm<Line>>
