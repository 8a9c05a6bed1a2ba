/*
 * Defines the header that "other" stock-ins and stock-outs share, its starting values and its form
 * columns. A new header has no document number; the read-only number column shows a placeholder
 * instead. Codes are stored beside their names, and the select columns display the names.
 */
import type { DraftHead } from '@/business/warehouse/documents/documentForm'
import { firstFactory } from '@/business/warehouse/places'
import type { FormColumn } from '@/components/form/formColumn'
import type { Place, PlaceLookups } from '@/components/places'
import { formatDate } from '@/utils/dates'
import { factoryColumn, warehouseColumn } from './placeColumns'

/** Header of an "other" stock-in or stock-out. */
export interface BaseForm extends Place, DraftHead {
  stockInNo?: string
  stockOutNo?: string
  materialProperties: string
  materialPropertiesName: string
  billDate: string
  remark: string
}

/** Header of a new document, with today's date and the first factory. */
export async function newBaseForm(places: PlaceLookups): Promise<BaseForm> {
  return {
    ...(await firstFactory(places)),
    materialProperties: '',
    materialPropertiesName: '',
    billDate: formatDate(),
    remark: '',
  }
}

/**
 * The warehouse column is copied with its rules emptied, because a header needs only a factory. A
 * header with just factoryCode "F1" passes, while each line still needs a warehouse.
 */
const columns = (numberColumn: FormColumn<BaseForm>): FormColumn<BaseForm>[] => [
  { ...numberColumn, readonly: true, placeholder: '保存自动生成' },
  factoryColumn,
  { ...warehouseColumn, label: '仓库', required: false, rules: [] },
  { label: '物资属性', prop: 'materialProperties', type: 'select', formatter: form => form.materialPropertiesName },
  { label: '单据日期', prop: 'billDate', type: 'date' },
  { label: '备注', prop: 'remark' },
]

/**
 * The keys are the document types, and only the number column differs between them.
 */
export const baseFormColumn = {
  OTHER_IN: columns({ label: '入库单号', prop: 'stockInNo' }),
  OTHER_OUT: columns({ label: '出库单号', prop: 'stockOutNo' }),
}
