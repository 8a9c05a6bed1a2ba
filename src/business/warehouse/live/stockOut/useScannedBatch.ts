/*
 * Keeps one draft of a scanned batch and the lookups about it in step. The stock and the issuable
 * quantity are requested on creation and again once a replacement batch is found; the quantity
 * then feeds the proposal. Replacing or clearing first resets both lookups, then changes the same
 * draft object in place, so references to it stay valid.
 */
import { placeBasis } from '@/components/places'
import { useReply } from '@/kit/reply'
import { actionQueueOf } from '@/kit/actionQueue'
import { decimal } from '@/utils/decimal'
import { fromStock } from '../quantities'
import type { ScannedIssue } from '../service'
import { remainingOf } from './batches'
import type { Need } from './entries'
import { proposalFor } from './proposal'
import type { StockCheck } from './useStockCheck'
import type { LiveStockOutState } from './useStockOutWork'

/**
 * Blanks the shelf before a lookup, so that a filled `shelfAreaCode` afterwards means a shelf was
 * set in the meantime.
 */
const emptyShelf = {
  shelfAreaCode: '',
  shelfAreaName: '',
  shelfCode: '',
  shelfName: '',
  inventoryTypeCode: '',
  inventoryTypeName: '',
}

/** Lookups for a scanned batch, and its replacement by another batch. */
export function useScannedBatch(
  draft: ScannedIssue,
  { service, document, lines, workPlace }: LiveStockOutState,
  stock: StockCheck['stock'],
  needOfBatch: (batch: ScannedIssue) => Need,
) {
  const queue = actionQueueOf(draft)
  // Reassigned when the material changes. The reply callback below reads the variable when it
  // runs, so it uses the latest proposal.
  let propose = proposalFor(draft)

  const place = () => {
    const { factoryCode, warehouseCode } = workPlace.place.value
    const { materialNo, shelfAreaCode, shelfCode } = draft
    return { factoryCode, warehouseCode, materialNo, shelfAreaCode: shelfAreaCode ?? '', shelfCode: shelfCode ?? '' }
  }

  /** Quantity of the batch that can be issued, limited to what the document still requires. */
  const issuableQuantity = useReply(
    async () => {
      const batch = { batchNo: draft.batchNo ?? '', inventoryTypeCode: draft.inventoryTypeCode || null }
      const { data: permitted } = await service.queryValidStockOutQuantity({
        ...place(),
        stockOutId: document.id,
        createRelationId: lines.value[0]?.id ?? '',
        batchInfoQueryVOList: batch.batchNo ? [batch] : [],
        callFromAppFlag: 'Y',
      })
      const { data: remaining } = await service.queryWaitOutQuantity({ ...place(), stockOutId: document.id })
      const { waitOutQuantity, otherEntriesQuantity } = needOfBatch(draft)
      const limits = [
        permitted?.validStockOutQuantity,
        remaining?.waitOutQuantity,
        remainingOf(waitOutQuantity, otherEntriesQuantity),
      ]
      // The tightest limit wins: with 50, 30 and 12 the result is 12.
      return Math.min(...limits.map(quantity => decimal(quantity).toNumber()))
    },
    0,
    quantity => propose(fromStock(draft, quantity)),
  )

  function loadStock() {
    void stock.ask({ ...place(), batchNo: draft.batchNo, inventoryTypeCode: draft.inventoryTypeCode || null })
    void issuableQuantity.ask()
  }
  loadStock()

  /** Discards the lookups of the former batch. */
  function resetLookups() {
    queue.chooseBasis(placeBasis)
    stock.reset()
    issuableQuantity.reset()
  }

  let currentBatchNo = draft.batchNo

  /** Replaces the batch. The new one is on another shelf and may be of another material. */
  async function replaceBatch(batchNo: string) {
    // Entering the same number again keeps the shelf, the quantities and the lookups.
    if (batchNo === currentBatchNo) return void (draft.batchNo = batchNo)
    // Set before the request, so that a late failure can tell whether another number has been
    // entered since.
    currentBatchNo = batchNo
    resetLookups()
    Object.assign(draft, { batchNo, ...emptyShelf })
    if (!batchNo) return
    const { factoryCode, warehouseCode } = workPlace.place.value
    const isFound = await queue.lookUpBasis(
      '批次',
      async () =>
        (await service.queryOutBatchInfo({ factoryCode, warehouseCode, stockOutId: document.id, batchNo })).data ?? undefined,
      foundBatch => {
        // A shelf that was scanned in the meantime takes precedence.
        const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = draft
        const shelf = shelfAreaCode ? { shelfAreaCode, shelfAreaName, shelfCode, shelfName } : {}
        const isOtherMaterial = foundBatch.materialNo !== draft.materialNo
        const { quantity, auxiliaryQuantity } = isOtherMaterial ? { quantity: '', auxiliaryQuantity: '' } : draft
        // Later sources win: the shelf overrides the found one, and the entered number stays equal
        // to `currentBatchNo`. Quantities survive only if the material is the same.
        Object.assign(draft, foundBatch, shelf, { batchNo, quantity, auxiliaryQuantity })
        if (isOtherMaterial) propose = proposalFor(draft)
        loadStock()
      },
    )
    // If the lookup of A finds nothing after B was entered, `currentBatchNo` is already B, so B is
    // kept.
    if (!isFound && currentBatchNo === batchNo) draft.batchNo = currentBatchNo = ''
  }

  return {
    place,
    loadStock,
    replaceBatch,
    clear() {
      currentBatchNo = ''
      resetLookups()
      queue.chooseBasis('批次')
      // Covers the fields copied from a found batch too, since it goes by the keys that the draft
      // has now.
      for (const field of Object.keys(draft) as (keyof ScannedIssue)[]) Object.assign(draft, { [field]: '' })
    },
  }
}
