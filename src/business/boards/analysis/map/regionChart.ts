import { animation, ink, tooltip, type Chart } from '@/components/charts/chart'
import { numberIn } from '@/components/charts/figure'
import { formatNum } from '@/utils/decimal'
import type { SalesRow } from '../service'

/** As the outlines name them. */
const north = '北京 天津 河北 山西 内蒙古 辽宁 吉林 黑龙江 山东 河南 陕西 甘肃 青海 宁夏 新疆'
const south = '上海 江苏 浙江 安徽 福建 江西 湖北 湖南 广东 广西 海南 重庆 四川 贵州 云南 西藏 台湾 香港 澳门'
const regionNames = `${north} ${south}`.split(' ')

const rateOf = (share?: SalesRow) => numberIn(share?.saleRate)

/** Services name a region shorter or longer than the map: "江苏", "江苏省". */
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

/** The regions of the country, the darker the larger their share of the sales. A tap on one tells its figure. */
export function regionChart(shares: readonly SalesRow[]): Chart {
  const regions = regionNames.map(name => ({ name, share: shareOfRegion(name, shares) }))
  const most = Math.max(...regions.map(({ share }) => rateOf(share))) || 1
  const chosen = { itemStyle: { areaColor: '#FACC14', borderColor: '#55aa00' }, label: { color: ink } }
  const data = regions.map(({ name, share }) => {
    const areaColor = `rgba(255, 68, 85, ${0.05 + (0.75 * rateOf(share)) / most})`
    // There is no room for all names.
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
          // As large as the whole country has room, also on a phone that is turned.
          preserveAspect: 'contain',
          data,
          itemStyle: { borderColor: '#666666', borderWidth: 1 },
          label: { fontSize: 11, color: ink },
          labelLayout: { hideOverlap: true },
          selectedMode: 'single',
          select: chosen,
          emphasis: chosen,
        },
      ],
    },
  }
}
