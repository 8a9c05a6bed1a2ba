import type { FedBatch } from '@/api/production'
import type { ApiResponse } from '@/api/request'
import { decimal, reserveDecimal } from '@/utils/decimal'
import type { Rule } from '@/utils/rules'
import { isNull } from '@/utils/tool'
import type { FeedingMode, ProcessSetting } from '../records'
import type { ServiceBatch } from './batch'
import type { EnteredBatch, FeedingEntry, ReturnedBatch, ReturnEntry } from './entries'
import type { EnteredFeeding, Feeding } from './propose'
import { feedingService, type FeedingQuery } from './service'

/** Options of an edition for feeding a task. */
export interface FeedingEdition {
  /** Finds the batches that a scanned code can stand for. */
  find: (query: FeedingQuery) => Promise<ServiceBatch[]>
  feed: (entry: FeedingEntry) => Promise<unknown>
  /** Feeds several batches with one request, in processes that collect them first. */
  feedTogether?: (entries: FedBatch[]) => Promise<unknown>
  giveBack: (entry: ReturnEntry) => Promise<unknown>
  /** Reads the batch number from a label that holds more than this number. Undefined if it is no batch label. */
  read?: (code: string) => string | undefined
  /** Additional fields of the requests to feed and to return a batch. */
  feedingFields?: (batch: EnteredBatch) => object
  returnedBatchFields?: (batch: ReturnedBatch) => object
  /** Reasons why nothing more can be scanned. */
  scanRules?: Rule<{ setting: ProcessSetting; isFed: boolean }>[]
  /** Reasons why a batch cannot be fed. */
  batchRules: Rule<Feeding>[]
  /** Reasons why a batch cannot be fed in the entered quantity. */
  entryRules: Rule<EnteredFeeding>[]
  /** Reasons why the entered quantity cannot be returned. Undefined if batches are always returned as a whole. */
  returnRules?: Rule<Pick<ReturnedBatch, 'batch' | 'quantity'> & { places: number }>[]
  /** Way of feeding selected by default, if the process offers it. */
  firstMode?: FeedingMode
  /** Whether the auxiliary quantity is entered too. */
  countsBoth?: boolean
  /** Whether a task that only records has read-only batches, which are shown once the service marks them as ready. */
  closesRecords?: boolean
}

const isEmpty: Rule<Feeding> = [({ batch }) => batch && !batch.quantity, '！此批次码数量为0！']
const isOther = (text: string): Rule<Feeding> => [({ batch, line, isPlanned }) => !batch || (isPlanned && !line), text]
const beyondPlan = '投入数量已超出计划用量，不允许投料！'
const isPlanReached: Rule<Feeding> = [({ line, isFixed, needed }) => line && isFixed && !needed, beyondPlan]
const isBeyondPlan: Rule<EnteredFeeding> = [
  ({ isFixed, needed, quantity }) => isFixed && decimal(quantity).gt(needed),
  beyondPlan,
]
const isFull: Rule<Feeding> = [
  ({ line, needed }) => line && !needed,
  ({ batch }) => `${batch?.requestFields.productName ?? ''}物料已投满！`,
]
const noQuantity = (text: string): Rule<EnteredFeeding> => [({ quantity }) => !decimal(quantity).gt(0), text]

/** Rule against more decimals than the unit has. The whole quantity is always allowed, whatever its decimals. */
function tooFine<Subject>(
  name: string,
  of: (subject: Subject) => [quantity: unknown, places: number, whole: unknown],
): Rule<Subject> {
  return [
    entry => {
      const [quantity, places, whole] = of(entry)
      return ![reserveDecimal(quantity, places), decimal(whole)].some(allowed => decimal(quantity).eq(allowed))
    },
    entry => (of(entry)[1] ? `${name}最多${of(entry)[1]}位小数！` : `${name}请输入整数！`),
  ]
}
const isTooFine = tooFine<EnteredFeeding>('投料数量', ({ quantity, places, remaining }) => [quantity, places[0], remaining])
const isAuxiliaryTooFine = tooFine<EnteredFeeding>('辅单位数量', ({ auxiliaryQuantity, auxiliaryRemaining, places }) => [
  auxiliaryQuantity,
  places[1],
  auxiliaryRemaining,
])

const asList = async (reply: Promise<ApiResponse<ServiceBatch | null>>) => [(await reply).data ?? []].flat()

export const plainFeeding: FeedingEdition = {
  find: ({ qrCode, code, orderCode }) => asList(feedingService.scan({ qrCode, code, orderCode })),
  feed: feedingService.confirmAl,
  giveBack: feedingService.returnAl,
  batchRules: [isEmpty, isOther('未找到对应物料，请确认批次码！'), isPlanReached, isFull],
  entryRules: [noQuantity('请填写数量！'), isTooFine, isBeyondPlan],
  closesRecords: true,
}

/** Feeding by recipe, where a code can stand for several materials. */
export const recipeFeeding: FeedingEdition = {
  ...plainFeeding,
  find: async query => (await feedingService.scanPost(query)).data ?? [],
  feedingFields: ({ batch: { source } }) => ({
    needQuantity: source.bomBasicQuality,
    type: source.type,
    itemId: source.itemId,
    lineIsImType: source.lineIsImType,
  }),
  returnedBatchFields: ({ batch: { itemId, lineIsImType } }) => ({ itemId, lineIsImType }),
  scanRules: [[({ setting, isFed }) => setting.batchNoSourceType === '1' && isFed, '投料批号+序号的，只能投一个批次']],
  batchRules: [isOther('未找到物料，请确认批次码！'), isEmpty, isFull],
  entryRules: [noQuantity('请填写数量！'), isTooFine],
  firstMode: 'bomInputMaterial',
}

/** Feeding with the batch details of the line-side stock. */
export const materialFeeding: FeedingEdition = {
  ...plainFeeding,
  find: query => asList(feedingService.scanIm(query)),
  feed: feedingService.confirmIm,
  giveBack: feedingService.returnIm,
  feedingFields: ({ batch: { source }, auxiliaryQuantity }) => ({
    factoryCode: source.factoryCode,
    type: source.type,
    auxiliaryQuantity: decimal(auxiliaryQuantity).toNumber(),
    ingredientsBatch: source.ingredientsBatch,
  }),
  returnedBatchFields: ({ batch, line }) => ({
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

/** Feeding for quondel and bremoth. More than planned can be fed, unless the process forbids it. */
export const lineSideFeeding: FeedingEdition = {
  ...materialFeeding,
  feedTogether: feedingService.confirmImList,
  feedingFields: entry => ({ ...materialFeeding.feedingFields!(entry), orderLine: entry.batch.source.orderLine }),
  returnedBatchFields: returnedBatch => ({
    ...materialFeeding.returnedBatchFields!(returnedBatch),
    subRequestedReceiptCount: returnedBatch.auxiliaryQuantity,
    pickTaskNo: returnedBatch.batch.pickTaskNo,
  }),
  batchRules: plainFeeding.batchRules.filter(rule => rule !== isFull),
  entryRules: [
    noQuantity('请输入正确的投料数量！'),
    [({ auxiliaryQuantity }) => isNull(auxiliaryQuantity), '请输入正确的投料辅单位数量！'],
    isTooFine,
    isAuxiliaryTooFine,
    isBeyondPlan,
    [({ isCollected, quantity, remaining }) => isCollected && decimal(quantity).gt(remaining), '投料数量超过所扫批次内数量'],
  ],
  returnRules: [
    [({ quantity }) => !decimal(quantity).gt(0), '请输入正确的退料数量！'],
    [({ batch, quantity }) => decimal(quantity).gt(decimal(batch.feedingQuantity)), '退料数量不能大于投料数量'],
    tooFine('退料数量', ({ batch, quantity, places }) => [quantity, places, batch.feedingQuantity]),
  ],
  closesRecords: false,
}
