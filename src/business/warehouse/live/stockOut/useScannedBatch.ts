import { placeBasis } from '@/components/places'
import { useReply } from '@/kit/reply'
import { turnsOf } from '@/kit/turns'
import { decimal } from '@/utils/decimal'
import { fromStock } from '../quantities'
import type { ScannedIssue } from '../service'
import { openOf } from './batches'
import type { Need } from './entries'
import { proposalFor } from './proposal'
import type { StockCheck } from './useStockCheck'
import type { StockOutInHand } from './useStockOutWork'

const nowhere = {
  shelfAreaCode: '',
  shelfAreaName: '',
  shelfCode: '',
  shelfName: '',
  inventoryTypeCode: '',
  inventoryTypeName: '',
}

/** A batch that is to leave: what is looked up for it, and what changes with another one. */
export function useScannedBatch(
  draft: ScannedIssue,
  { service, document, lines, workPlace }: StockOutInHand,
  stock: StockCheck['stock'],
  needOfBatch: (batch: ScannedIssue) => Need,
) {
  const turns = turnsOf(draft)
  let propose = proposalFor(draft)

  const place = () => {
    const { factoryCode, warehouseCode } = workPlace.place.value
    const { materialNo, shelfAreaCode, shelfCode } = draft
    return { factoryCode, warehouseCode, materialNo, shelfAreaCode: shelfAreaCode ?? '', shelfCode: shelfCode ?? '' }
  }

  /** How much of it may leave, as far as the document still asks for it. */
  const possible = useReply(
    async () => {
      const batch = { batchNo: draft.batchNo ?? '', inventoryTypeCode: draft.inventoryTypeCode || null }
      const { data: valid } = await service.queryValidStockOutQuantity({
        ...place(),
        stockOutId: document.id,
        createRelationId: lines.value[0]?.id ?? '',
        batchInfoQueryVOList: batch.batchNo ? [batch] : [],
        callFromAppFlag: 'Y',
      })
      const { data: waiting } = await service.queryWaitOutQuantity({ ...place(), stockOutId: document.id })
      const { waitOutQuantity, others } = needOfBatch(draft)
      const open = [valid?.validStockOutQuantity, waiting?.waitOutQuantity, openOf(waitOutQuantity, others)]
      return Math.min(...open.map(quantity => decimal(quantity).toNumber()))
    },
    0,
    quantity => propose(fromStock(draft, quantity)),
  )

  function look() {
    void stock.ask({ ...place(), batchNo: draft.batchNo, inventoryTypeCode: draft.inventoryTypeCode || null })
    void possible.ask()
  }
  look()

  /** What was looked up before is that of another batch. */
  function leave() {
    turns.settled(placeBasis)
    stock.reset()
    possible.reset()
  }

  let known = draft.batchNo

  /** Another batch lies elsewhere, and may be of another material. */
  async function take(batchNo: string) {
    if (batchNo === known) return void (draft.batchNo = batchNo)
    known = batchNo
    leave()
    Object.assign(draft, { batchNo, ...nowhere })
    if (!batchNo) return
    const { factoryCode, warehouseCode } = workPlace.place.value
    const isKnown = await turns.settle(
      '批次',
      async () =>
        (await service.queryOutBatchInfo({ factoryCode, warehouseCode, stockOutId: document.id, batchNo })).data ?? undefined,
      found => {
        // A shelf that was scanned meanwhile is the one it is taken from.
        const { shelfAreaCode, shelfAreaName, shelfCode, shelfName } = draft
        const shelf = shelfAreaCode ? { shelfAreaCode, shelfAreaName, shelfCode, shelfName } : {}
        const isOther = found.materialNo !== draft.materialNo
        const { quantity, auxiliaryQuantity } = isOther ? { quantity: '', auxiliaryQuantity: '' } : draft
        Object.assign(draft, found, shelf, { batchNo, quantity, auxiliaryQuantity })
        if (isOther) propose = proposalFor(draft)
        look()
      },
    )
    if (!isKnown && known === batchNo) draft.batchNo = known = ''
  }

  return {
    place,
    look,
    take,
    clear() {
      known = ''
      leave()
      turns.settled('批次')
      for (const field of Object.keys(draft) as (keyof ScannedIssue)[]) Object.assign(draft, { [field]: '' })
    },
  }
}
