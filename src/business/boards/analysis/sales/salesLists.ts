import type { Slice } from '@/components/charts/chart'
import { isKnown, rateText } from '@/components/charts/figure'
import { sumOf } from '@/utils/decimal'
import type { SalesData, SalesRow } from '../service'

/** A list of the sales: where it stands, and by which fields its rows are named and measured. */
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

/** As they are shown; some lists also say what part of the whole a row is. */
export const salesRows = (data: SalesData, list: SalesList) =>
  rowsOf(data, list).map(({ [list.name]: name, [list.value]: value, saleRate }) => ({
    name: String(name ?? ''),
    value,
    note: isKnown(saleRate) ? `占比 ${rateText(saleRate)}` : undefined,
  }))

/** A ring has room for eight shares and their names: of a long list it shows the first ones, and all others as one. */
export const ringSlices = (rows: readonly Slice[]): readonly Slice[] =>
  rows.length > 8 ? [...rows.slice(0, 7), { name: '其他', value: sumOf(rows.slice(7), ({ value }) => value) }] : rows
