import type { FormColumn } from '@/components/form/formColumn'
import type { Place } from '@/components/places'
import { decimal } from '@/utils/decimal'
import { factoryColumn, warehouseColumn } from './placeColumns'

/** Quantity and packing of a material to put into stock. */
export interface PackedRow {
  applyQuantity?: number | string
  batchNo?: string
  /** Weight of a small pack in grams, or quantity per box. */
  grammage?: number | string
  /** Number of small packs or boxes. */
  unitNum?: number | string
}

/** A material to put into stock. */
export interface StockInRow extends Place, PackedRow {
  materialNo: string
  modelName?: string
  modelSpec?: string
  unitName?: string
}

export const packColumns = (isWeighed: boolean): FormColumn<PackedRow>[] => [
  { label: '批次号', prop: 'batchNo' },
  { label: isWeighed ? '克重' : '每箱数', prop: 'grammage', type: 'number' },
  { label: isWeighed ? '小包数' : '箱数', prop: 'unitNum', type: 'number', readonly: isWeighed },
]

export const materialFormColumn = (isWeighed: boolean): FormColumn<StockInRow>[] => [
  { label: '物料编码', prop: 'materialNo', readonly: true },
  { label: '物料名称', prop: 'modelName', readonly: true },
  { label: '规格型号', prop: 'modelSpec', readonly: true },
  { label: '单位', prop: 'unitName', readonly: true },
  factoryColumn,
  warehouseColumn,
  {
    label: '入库数量',
    prop: 'applyQuantity',
    type: 'number',
    placeholder: '请填写入库数量',
    required: true,
    rules: [[row => !decimal(row.applyQuantity).gt(0), '请填写入库数量']],
  },
  ...packColumns(isWeighed),
]
