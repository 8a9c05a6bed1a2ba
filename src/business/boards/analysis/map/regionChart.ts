import { animation, ink, tooltip, type Chart } from '@/components/charts/chart'
import { numberIn } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { SalesRow } from '../service'

/** Names of the regions in the outlines. */
const north = '北京 天津 河北 山西 内蒙古 辽宁 吉林 黑龙江 山东 河南 陕西 甘肃 青海 宁夏 新疆'
const south = '上海 江苏 浙江 安徽 福建 江西 湖北 湖南 广东 广西 海南 重庆 四川 贵州 云南 西藏 台湾 香港 澳门'
const regionNames = `${north} ${south}`.split(' ')

const rateOf = (share?: SalesRow) => numberIn(share?.saleRate)

/** Finds the share of a region. Its name may be shorter or longer than that of the map: "江苏", "江苏省". */
function shareOfRegion(region: string, shares: readonly SalesRow[]) {
  return shares.find(({ address }) => {
    const name = String(address ?? '').trim()
    return !!name && (region.includes(name) || name.startsWith(region))
  })
}

export function regionText(region: string, shares: readonly SalesRow[]) {
  const amount = formatNum(shareOfRegion(region, shares)?.saleAmount)
  return amount === '0' ? `${region}：暂无数据` : `${region}-销售数量：${amount}`
}

/** Map of the sales by region: the larger the share, the darker the colour. A tap on a region shows its figure. */
export function regionChart(shares: readonly SalesRow[]): Chart {
  const regions = regionNames.map(name => ({ name, share: shareOfRegion(name, shares) }))
  const highestRate = Math.max(...regions.map(({ share }) => rateOf(share))) || 1
  const selectedStyle = { itemStyle: { areaColor: '#FACC14', borderColor: '#55aa00' }, label: { color: ink } }
  const data = regions.map(({ name, share }) => {
    const areaColor = `rgba(255, 68, 85, ${0.05 + (0.75 * rateOf(share)) / highestRate})`
    // Only regions with sales show their name: there is no room for all.
    return { name, itemStyle: { areaColor }, label: { show: !!share } }
  })
  return {
    parts: () => import('./outlines'),
    option: {
      tooltip: { ...tooltip, trigger: 'item', formatter: ({ name }: { name: string }) => regionText(name, shares) },
      series: [
        {
          ...animation,
          type: 'map',
          map: 'china',
          left: 0,
          right: 0,
          top: 0,
          bottom: 0,
          // The whole country stays visible, also in landscape orientation.
          preserveAspect: 'contain',
          data,
          itemStyle: { borderColor: '#666666', borderWidth: 1 },
          label: { fontSize: 11, color: ink },
          labelLayout: { hideOverlap: true },
          selectedMode: 'single',
          select: selectedStyle,
          emphasis: selectedStyle,
        },
      ],
    },
  }
}
