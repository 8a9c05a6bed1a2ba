/*
 * Holds the factory and warehouse columns that headers and lines share. Users with other labels or
 * rules spread a copy, so the shared objects stay unchanged.
 */
import type { FormColumn } from '@/components/form/formColumn'
import { placeText, type Place } from '@/components/places'

export const factoryColumn: FormColumn<Place> = {
  label: '工厂',
  prop: 'factoryCode',
  type: 'select',
  required: true,
  rules: [[row => !row.factoryCode, '请选择工厂']],
  formatter: row => row.factoryName,
}

/** The warehouse, with the shelf area and the shelf chosen in it. */
export const warehouseColumn: FormColumn<Place> = {
  label: '仓库/库区/库位',
  prop: 'warehouseCode',
  type: 'select',
  placeholder: '请选择仓库/库区/库位',
  required: true,
  rules: [[row => !row.warehouseCode, '请选择仓库']],
  // An empty code gives empty text, without the separators of `placeText`.
  formatter: row => row.warehouseCode && placeText(row),
}
