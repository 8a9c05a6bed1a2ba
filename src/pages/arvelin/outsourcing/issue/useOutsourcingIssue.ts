/*
 * Holds the state behind the form that issues material for an order, from loading up to the booked
 * request. The stored data and the material of an earlier issue fill `form` first, and a default
 * material is asked for if neither names one. Every later choice writes a set of fields computed
 * in `./issue` into the same `form`, so that batch, quantities and loss figures change together.
 * Replies that arrive late check the form again before they write to it. `confirm` then waits for
 * lookups, checks the rules, books the request and calls `onSent`.
 */
import { ref, watch } from 'vue'
import { placeCodes } from '@/business/warehouse/places'
import type { Place } from '@/components/places'
import { useBooking } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { usePage } from '@/kit/pages/usePage'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import { batchChoice, materialChoice, type IssuedOrder } from '../links'
import { placeFields } from '../fields/place'
import { defaultMaterial, type ChosenMaterial } from '../materials'
import { countingOf, lossAfter, type Loss } from '../outsourcingRules'
import type { Figure, VendorOption } from '../records'
import { lossRateOf, outsourcing } from '../service'
import { showSuccess, warn } from '../warn'
import * as issue from './issue'

const noMaterial = '请选择发料物料'

/**
 * State of the form to issue material to a vendor. `onSent` is called after the issue. `close` closes the popup, if there is one.
 */
export function useOutsourcingIssue(order: IssuedOrder, onSent: () => unknown, close?: () => unknown) {
  const { ask } = usePage()
  const counting = countingOf(order)
  const material = ref<ChosenMaterial>()

  const {
    stored,
    draft: form,
    fill,
    leave,
    markSaved,
  } = useDraft(
    async () => {
      const { data } = await outsourcing.queryNoOrderWorkInfoAndSendDetail({ id: order.workOrderId })
      if (!data) return null
      return { data, line: data.sendDetails?.[0] }
    },
    ({ data, line }): issue.IssueForm => ({ ...issue.issueOf(data, counting), ...(line && issue.materialOfLine(line)) }),
    {
      start: issue.emptyIssue(),
      // A material from the stored data or an earlier issue makes the proposal needless.
      // `proposal` is a constant declared further down, so this callback must not run before the
      // setup has passed that declaration.
      onLoaded: (): void => void (form.outsourceMaterialCode || proposal.ask()),
      closePanel: close,
    },
  )
  /** Material proposed for the order. If it cannot be loaded, the user chooses one. */
  const proposal = useReply<ChosenMaterial | null>(
    () => defaultMaterial(order),
    null,
    proposedMaterial => fill(() => form.outsourceMaterialCode || applyProposal(proposedMaterial)),
  )

  const factories = useReply(async () => (await outsourcing.getFacSgAll()).data, [])
  void factories.ask()

  const aviableStorage = useReply<Figure, Parameters<typeof outsourcing.findProductAvailableQuantity>[0]>(
    async stockQuery => (await outsourcing.findProductAvailableQuantity(stockQuery)).data,
    0,
  )
  // The getter builds a new object on each run, so a change of the material or of a place code
  // leads to a new query. Without a material nothing is asked.
  watch(
    () => ({ materialNo: form.outsourceMaterialCode, ...placeCodes(form.place) }),
    stockQuery => void (stockQuery.materialNo && aviableStorage.ask(stockQuery)),
  )

  // Orders with another counting have no loss figures, so their form stays untouched and callers
  // need not check.
  const takeLoss = (loss: Loss) => {
    if (counting === 'loss') Object.assign(form, issue.lossFields(loss))
  }
  /** Uses a loss rate from the service, unless the user has already typed one. */
  const takeLossRate = (lossRatio: number) =>
    isNull(form.lossRatio) && takeLoss(lossAfter.issued({ ...issue.lossOf(form), lossRatio }))
  const lossRate = useReply<number | null, string>(itemCode => lossRateOf(itemCode, order.operationNo ?? ''), null, takeLossRate)
  // Runs only if the form still has no material when the proposal arrives. A supplier that is
  // already in the form is put back over the proposed one; if there is none, `Object.assign` skips
  // the empty string. The empty `record` keeps the fields of the proposed record out of the
  // request body.
  function applyProposal(proposedMaterial: ChosenMaterial) {
    const { supplierNo, supplierName } = form
    material.value = { ...proposedMaterial, record: {} }
    Object.assign(form, issue.materialFields(proposedMaterial), supplierNo && { supplierNo, supplierName })
    takeLossRate(proposedMaterial.lossRate)
  }
  // The old rate has to go first, because `takeLossRate` leaves a filled rate alone and the rate
  // of the previous material would stay.
  function lookUpLoss() {
    if (counting !== 'loss') return
    form.lossRatio = form.expectReceiveNum = ''
    if (form.outsourceMaterialCode) void lossRate.ask(form.outsourceMaterialCode)
  }

  function changeMode(sendType: 1 | 2) {
    // Choosing the current mode again must not clear the typed quantity, price and remark.
    if (sendType === form.sendType) return
    Object.assign(form, issue.modeFields(sendType, material.value))
    lookUpLoss()
  }

  async function chooseMaterial() {
    const query = { itemCode: order.productCode, processCode: order.operationNo }
    const chosenMaterial = await ask(materialChoice, query)
    if (!chosenMaterial) return
    material.value = chosenMaterial
    // `withoutBatch` returns nothing to change if no batch was chosen, so a quantity typed without
    // a batch survives a new material.
    Object.assign(form, issue.withoutBatch(form), issue.materialFields(chosenMaterial))
    lookUpLoss()
  }

  function takeSupplier({ value, label }: VendorOption) {
    form.supplierNo = value
    form.supplierName = label
  }

  // A batch lies at one place, so it goes together with its quantities when the place changes.
  const takePlace = (place: Place) => Object.assign(form, issue.withoutBatch(form), { place })

  async function chooseBatchNo() {
    if (!form.outsourceMaterialCode) return warn(noMaterial)
    if (!form.place.factoryCode) return warn('请先选择工厂')
    // Area and location may stay empty; the factory and the warehouse are enough to list batches.
    if (!form.place.warehouseCode) return warn('请先选择仓库/库区/库位')
    const itemObj = { ...placeFields(form.place), itemCode: form.outsourceMaterialCode }
    const batch = await ask(batchChoice, { itemObj })
    if (!batch) return
    Object.assign(form, issue.batchFields(batch))
    // The batch has just set the issued quantity to all that is available, so the expected
    // quantity must be worked out again.
    takeLoss(lossAfter.issued(issue.lossOf(form)))
  }

  function updateFigures(field: 'sendNumApply' | 'unitNum' | 'grammage') {
    // If the stock is exceeded, the quantity and the number of packets are already emptied when
    // the message comes back.
    const fault = issue.updateFigures(form, field, counting)
    if (fault) warn(fault)
  }

  const book = useBooking()
  const { run: confirm, busy } = useSubmit(
    async () => {
      // The loss rate of the material may still be loading.
      if (!(await waitForLookups(() => form))) return
      // The rules do not cover the material itself, so a missing one is reported before they are
      // consulted.
      const fault = form.outsourceMaterialCode ? firstFailure(issue.issueRules(form, counting), form) : noMaterial
      if (fault) return warn(fault)
      const body = issue.issueBody(form, material.value?.record ?? {}, aviableStorage.data)
      const reply = await book(() => outsourcing.sendSaveWorkInfo(body), `${order.workOrderId} 发料`)
      // Without a reply the draft is not marked as saved and `onSent` is not called.
      if (!reply) return
      markSaved()
      void showSuccess(reply.msg || '无工单委外发料成功')
      await onSent()
    },
    [stored],
    [replyIfNeeded(() => !form.outsourceMaterialCode, proposal)],
  )

  return {
    form,
    counting,
    stored,
    factories,
    aviableStorage,
    takeLoss,
    changeMode,
    chooseMaterial,
    takeSupplier,
    takePlace,
    chooseBatchNo,
    updateFigures,
    confirm,
    busy,
    /** Closes the form. While an issue is being sent, the popup closes without a question, since nothing is lost. */
    leave: () => (busy.value && close ? close() : leave()),
  }
}
