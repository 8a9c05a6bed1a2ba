import type { Slice } from '@/components/charts/chart'
import { decimal } from '@/utils/decimal'
import type { ChannelSales } from './service'

const channels = ['外贸渠道', '内销', '电商OEM', '其它']

/** What stands there before the first answer. */
export const unknownShares: Slice[] = channels.map(name => ({ name }))

/** What each channel sold. The service may name one by a part of its name; what belongs to none is left out. */
export function channelShares(rows?: readonly ChannelSales[] | null): Slice[] {
  const shares = channels.map(name => ({ name, value: 0 }))
  for (const { productTypeName, saleNum } of rows ?? []) {
    const name = String(productTypeName ?? '').trim()
    const place = name ? channels.findIndex(channel => channel.includes(name)) : -1
    if (place >= 0) shares[place] = { name, value: decimal(saleNum).toNumber() }
  }
  return shares
}
