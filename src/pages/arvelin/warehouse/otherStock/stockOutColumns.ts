/*
 * Describes the rows of a stock-out and the columns for its materials, for their batches on the
 * material's card, and for the page where batches are chosen. The quantity rules for batches are
 * shared, so a batch is checked in the same way in each place. Whether materials are weighed
 * decides the labels and which columns are hidden. Quantities may be text or numbers and are
 * compared as decimals.
 */
import type { FormColumn } from '@/components/form/formColumn'
import type { Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { firstFailure, type Rule } from '@/utils/rules'
import { factoryColumn, warehouseColumn } from './placeColumns'

type Quantity = number | string

/** A batch from which stock is issued, wholly or in part. */
export interface BatchRow {
  batchNo?: string
  /** Id of the stock record that the batch is issued from. */
  shelfModelId?: string | null
  quantity?: Quantity
  availableQuantity?: Quantity | null
  /** Weight of a small pack in grams, or quantity per box. */
  grammage?: Quantity | null
  /** Number of small packs to issue. */
  stockUnitNum?: Quantity | null
  /** Number of boxes to issue, or of small packs in stock. */
  unitNum?: Quantity | null
}

export interface ChosenBatch extends BatchRow {
  /**
   * Number of packs or boxes to issue, as edited on the card of the material.
   */
  stockOutUnitNum?: Quantity | null
  customGrammage?: Quantity
}

/** A material to issue from stock. */
export interface StockOutRow extends Place {
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
  /**
   * Upper limit for the quantity; null or undefined means that no limit is checked.
   */
  availableQuantity?: number | null
  stockOutQuantity?: Quantity
  batchNoList?: ChosenBatch[]
  weight?: Quantity
  number?: Quantity
  stockOutDate?: string
}

/**
 * Issuing exactly what is available is allowed: with 5 available, 5 passes and "5.1" does not.
 */
const exceedsStock = (quantity?: Quantity, available?: Quantity | null) => available != null && decimal(quantity).gt(available)
const excessMessage = '出库数量不能大于可用库存'
/**
 * Kept as text because a number is too coarse here: 9999999999.999998 and 9999999999.999999 are
 * the same floating-point value, and the second must be refused.
 */
const maxPacks = '9999999999.999998'

/**
 * The order decides the message: an empty or zero quantity is reported as missing before the stock
 * is compared.
 */
const batchQuantityRules: Rule<BatchRow>[] = [
  [row => !decimal(row.quantity).gt(0), '请输入出库数量'],
  [row => exceedsStock(row.quantity, row.availableQuantity), excessMessage],
]
/**
 * Gives the message of the first batch with a fault, or undefined if all pass. A line without
 * batches passes too, so choosing batches is optional.
 */
const batchFault = ({ batchNoList = [] }: StockOutRow) =>
  batchNoList.map(batch => firstFailure(batchQuantityRules, batch)).find(Boolean)

const stockOutQuantityRules: Rule<StockOutRow>[] = [
  [row => !decimal(row.stockOutQuantity).gt(0), '请填写出库数量'],
  [row => exceedsStock(row.stockOutQuantity, row.availableQuantity), excessMessage],
]

/**
 * The batch column carries the check of its batches. It therefore also covers materials that are
 * not weighed, whose quantity column on the batch card is hidden. The rule calls `batchFault`
 * twice, first to detect a fault and then to get its message.
 */
export const materialFormColumn = (isWeighed: boolean): FormColumn<StockOutRow>[] => [
  { label: '物料编码', prop: 'materialNo', readonly: true },
  { label: '物料名称', prop: 'modelName', readonly: true },
  { label: '规格型号', prop: 'modelSpec', readonly: true },
  { ...factoryColumn, label: '厂别' },
  warehouseColumn,
  { label: '可用库存数量', prop: 'availableQuantity', readonly: true },
  { label: '出库数量', prop: 'stockOutQuantity', type: 'number', required: true, rules: stockOutQuantityRules },
  {
    label: '选择出库批次',
    prop: 'batchNoList',
    type: 'select',
    placeholder: '请选择',
    // Shows how many batches are chosen, such as "已选2批" for two; empty text leaves room for the
    // placeholder.
    formatter: ({ batchNoList = [] }) => (batchNoList.length ? `已选${batchNoList.length}批` : ''),
    rules: [[batchFault, row => batchFault(row)!]],
  },
  { label: '主单位', prop: 'unitName', readonly: true },
  { label: '总重量', prop: 'weight', type: 'number', hide: !isWeighed },
  { label: '件数', prop: 'number', type: 'number', hide: !isWeighed },
  { label: '出库日期', prop: 'stockOutDate', type: 'date' },
]

/** Columns of a batch on the card of its material. */
export const batchNoFormColumn = (isWeighed: boolean): FormColumn<ChosenBatch>[] => [
  { label: '出库重量', prop: 'quantity', type: 'number', hide: !isWeighed, rules: batchQuantityRules },
  { label: isWeighed ? '出库小包数' : '箱数', prop: 'stockOutUnitNum', type: 'number' },
  { label: isWeighed ? '克重' : '每箱数', prop: 'grammage', readonly: true },
  { label: '客户克重', prop: 'customGrammage', type: 'number', hide: !isWeighed },
]

/** Columns of a batch on the page where batches are chosen. */
export const batchNoListColumn = (isWeighed: boolean): FormColumn<BatchRow>[] => [
  { label: '批次号', prop: 'batchNo', readonly: true },
  {
    label: '出库数量',
    prop: 'quantity',
    type: 'number',
    placeholder: '请输入',
    rules: batchQuantityRules,
  },
  { label: isWeighed ? '克重' : '每箱数', prop: 'grammage', readonly: true, formatter: row => row.grammage || 0 },
  {
    label: '出库包数',
    prop: 'stockUnitNum',
    type: 'number',
    placeholder: '请输入',
    hide: !isWeighed,
    rules: [[row => decimal(row.stockUnitNum).gt(maxPacks), `出库包数不能大于${maxPacks}`]],
  },
  {
    label: isWeighed ? '包数' : '箱数',
    prop: 'unitNum',
    type: 'number',
    placeholder: '请输入',
    readonly: isWeighed,
    // A missing or empty number is displayed as 0, while the row itself stays unchanged.
    formatter: row => row.unitNum || 0,
  },
]
