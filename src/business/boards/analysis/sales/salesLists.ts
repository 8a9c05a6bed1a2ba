import type { Slice } from '@/components/charts/chart'
import { isKnown, rateText } from '@/components/charts/figure'
import { sumOf } from '@/utils/decimal'
import type { SalesData, SalesRow } from '../service'

/** List in the sales data, with the fields that contain the name and the value of a row. */
export interface SalesList {
  list: Exclude<keyof SalesData, 'saleDomain'>
  name: keyof SalesRow
  value: keyof SalesRow
}

export const salesLists = {
  saleGroup: { list: 'saleGroupList', name: 'saleGroup', value: 'saleAmount' },
  salePerson: { list: 'salePersonList', name: 'salePerson', value: 'saleAmount' },
  counts: { list: 'saleCountList', name: 'itemName', value: 'saleNum' },
  products: { list: 'saleProductRateList', name: 'itemName', value: 'saleAmount' },
  customers: { list: 'saleCustomRateList', name: 'customName', value: 'saleAmount' },
  regions: { list: 'saleAddressRateList', name: 'address', value: 'saleAmount' },
} satisfies Record<string, SalesList>

export const rowsOf = (data: SalesData, { list }: SalesList) => data[list] ?? []

/** Rows of a list as `RankList` shows them, with their share if the service sends it. */
export const salesRows = (data: SalesData, list: SalesList) =>
  rowsOf(data, list).map(({ [list.name]: name, [list.value]: value, saleRate }) => ({
    name: String(name ?? ''),
    value,
    note: isKnown(saleRate) ? `占比 ${rateText(saleRate)}` : undefined,
  }))

/** Slices of a ring chart, which has room for eight: the first seven of a longer list, and the sum of the others. */
export const ringSlices = (rows: readonly Slice[]): readonly Slice[] =>
  rows.length > 8 ? [...rows.slice(0, 7), { name: '其他', value: sumOf(rows.slice(7), ({ value }) => value) }] : rows
