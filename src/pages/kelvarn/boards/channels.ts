import type { Slice } from '@/components/charts/chart'
import { decimal } from '@/utils/decimal'
import type { ChannelSales } from './service'

const channels = ['外贸渠道', '内销', '电商OEM', '其它']

/** Shares before the first answer. */
export const unknownShares: Slice[] = channels.map(name => ({ name }))

/** Quantity sold by each channel. The service may send only a part of a channel name. Rows of unknown channels are left out. */
export function channelShares(rows?: readonly ChannelSales[] | null): Slice[] {
  const shares = channels.map(name => ({ name, value: 0 }))
  for (const { productTypeName, saleNum } of rows ?? []) {
    const name = String(productTypeName ?? '').trim()
    const index = name ? channels.findIndex(channel => channel.includes(name)) : -1
    if (index >= 0) shares[index] = { name, value: decimal(saleNum).toNumber() }
  }
  return shares
}
