import type { FedBatch } from '@/api/production'
import type { ApiResponse } from '@/api/request'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { FeedingMode, ProcessSetting } from '../records'
import type { FoundBatch } from './batch'
import type { EnteredBatch, FeedingEntry, Returned, ReturnEntry } from './entries'
import type { Entered, Feeding } from './propose'
import { feedingService, type FeedingQuestion } from './service'

/** What an edition does in its own way while a task is fed. */
export interface FeedingEdition {
  /** What a code may mean. */
  find: (asked: FeedingQuestion) => Promise<FoundBatch[]>
  feed: (entry: FeedingEntry) => Promise<unknown>
  /** Where a process has its batches collected, and fed with one call. */
  feedTogether?: (entries: FedBatch[]) => Promise<unknown>
  giveBack: (entry: ReturnEntry) => Promise<unknown>
  /** What a label says, if not just the number of a batch. Nothing: it is no label of a batch. */
  read?: (code: string) => string | undefined
  /** What the service is also told of a feeding, and of a return. */
  alsoFed?: (entered: EnteredBatch) => object
  alsoReturned?: (returned: Returned) => object
  /** Why no more can be scanned. */
  scanRules?: Rule<{ setting: ProcessSetting; isFed: boolean }>[]
  /** Why a batch cannot be fed. */
  batchRules: Rule<Feeding>[]
  /** Why it cannot be fed in the quantity that was entered. */
  entryRules: Rule<Entered>[]
  /** Where a part of a batch may go back. */
  returnRules?: Rule<Pick<Returned, 'batch' | 'quantity'> & { places: number }>[]
  /** The way of feeding that shows first, if the process offers it. */
  firstMode?: FeedingMode
  /** The auxiliary quantity is entered too. */
  countsBoth?: boolean
  /** What a task got that only records it shows once the service says that it is ready, and stays as it is. */
  closesRecords?: boolean
}

const isEmpty: Rule<Feeding> = [({ batch }) => batch && !batch.quantity, '！此批次码数量为0！']
const isOther = (text: string): Rule<Feeding> => [({ batch, line, isPlanned }) => !batch || (isPlanned && !line), text]
const beyondPlan = '投入数量已超出计划用量，不允许投料！'
const isPlanReached: Rule<Feeding> = [({ line, isFixed, rest }) => line && isFixed && !rest, beyondPlan]
const isBeyondPlan: Rule<Entered> = [({ isFixed, rest, quantity }) => isFixed && decimal(quantity).gt(rest), beyondPlan]
const isFull: Rule<Feeding> = [({ line, rest }) => line && !rest, ({ batch }) => `${batch?.told.productName ?? ''}物料已投满！`]
const noQuantity = (text: string): Rule<Entered> => [({ quantity }) => !decimal(quantity).gt(0), text]

/** Nobody feeds half a piece. All there is may go, however it was counted. */
function tooFine<Given>(name: string, of: (given: Given) => [quantity: unknown, places: number, whole: unknown]): Rule<Given> {
  return [
    given => {
      const [quantity, places, whole] = of(given)
      return ![reserveDecimal(quantity, places), decimal(whole)].some(allowed => decimal(quantity).eq(allowed))
    },
    given => (of(given)[1] ? `${name}最多${of(given)[1]}位小数！` : `${name}请输入整数！`),
  ]
}
const isTooFine = tooFine<Entered>('投料数量', ({ quantity, places, left }) => [quantity, places[0], left])
const isAuxiliaryTooFine = tooFine<Entered>('辅单位数量', ({ auxiliaryQuantity, auxiliaryLeft, places }) => [
  auxiliaryQuantity,
  places[1],
  auxiliaryLeft,
])

const oneOf = async (reply: Promise<ApiResponse<FoundBatch | null>>) => [(await reply).data ?? []].flat()

export const plainFeeding: FeedingEdition = {
  find: ({ qrCode, code, orderCode }) => oneOf(feedingService.scan({ qrCode, code, orderCode })),
  feed: feedingService.confirmAl,
  giveBack: feedingService.returnAl,
  batchRules: [isEmpty, isOther('未找到对应物料，请确认批次码！'), isPlanReached, isFull],
  entryRules: [noQuantity('请填写数量！'), isTooFine, isBeyondPlan],
  closesRecords: true,
}

/** By recipe, in which a code may mean several materials. */
export const recipeFeeding: FeedingEdition = {
  ...plainFeeding,
  find: async asked => (await feedingService.scanPost(asked)).data ?? [],
  alsoFed: ({ batch: { found } }) => ({
    needQuantity: found.bomBasicQuality,
    type: found.type,
    itemId: found.itemId,
    lineIsImType: found.lineIsImType,
  }),
  alsoReturned: ({ batch: { itemId, lineIsImType } }) => ({ itemId, lineIsImType }),
  scanRules: [[({ setting, isFed }) => setting.batchNoSourceType === '1' && isFed, '投料批号+序号的，只能投一个批次']],
  batchRules: [isOther('未找到物料，请确认批次码！'), isEmpty, isFull],
  entryRules: [noQuantity('请填写数量！'), isTooFine],
  firstMode: 'bomInputMaterial',
}

/** With what the stock of the line says of a batch. */
export const materialFeeding: FeedingEdition = {
  ...plainFeeding,
  find: asked => oneOf(feedingService.scanIm(asked)),
  feed: feedingService.confirmIm,
  giveBack: feedingService.returnIm,
  alsoFed: ({ batch: { found }, auxiliaryQuantity }) => ({
    factoryCode: found.factoryCode,
    type: found.type,
    auxiliaryQuantity: decimal(auxiliaryQuantity).toNumber(),
    ingredientsBatch: found.ingredientsBatch,
  }),
  alsoReturned: ({ batch, line }) => ({
    receiptWarehouse: batch.sourceWarehouseCode,
    receiptWarehouseName: batch.sourceWarehouse,
    type: batch.type,
    subUnit: batch.subUnit,
    unit: batch.unit,
    productCode: (line ?? batch).productCode,
    itemName: (line ?? batch).productName,
  }),
  entryRules: [...plainFeeding.entryRules, isAuxiliaryTooFine],
  countsBoth: true,
}

/** Quondel and bremoth: more than planned may be entered, unless the process forbids it. */
export const lineSideFeeding: FeedingEdition = {
  ...materialFeeding,
  feedTogether: feedingService.confirmImList,
  alsoFed: entered => ({ ...materialFeeding.alsoFed!(entered), orderLine: entered.batch.found.orderLine }),
  alsoReturned: returned => ({
    ...materialFeeding.alsoReturned!(returned),
    subRequestedReceiptCount: returned.auxiliaryQuantity,
    pickTaskNo: returned.batch.pickTaskNo,
  }),
  batchRules: plainFeeding.batchRules.filter(rule => rule !== isFull),
  entryRules: [
    noQuantity('请输入正确的投料数量！'),
    [({ auxiliaryQuantity }) => isNull(auxiliaryQuantity), '请输入正确的投料辅单位数量！'],
    isTooFine,
    isAuxiliaryTooFine,
    isBeyondPlan,
    [({ isCollected, quantity, left }) => isCollected && decimal(quantity).gt(left), '投料数量超过所扫批次内数量'],
  ],
  returnRules: [
    [({ quantity }) => !decimal(quantity).gt(0), '请输入正确的退料数量！'],
    [({ batch, quantity }) => decimal(quantity).gt(decimal(batch.feedingQuantity)), '退料数量不能大于投料数量'],
    tooFine('退料数量', ({ batch, quantity, places }) => [quantity, places, batch.feedingQuantity]),
  ],
  closesRecords: false,
}
