/*
 * Turns the statistics of an item into chart data, where missing lists count as empty.
 */
import { columnChart, measuresChart } from '@/components/charts/axisCharts'
import { hasValue } from '@/utils/judgeValue'
import type { ItemStatistics } from './statistics'

/** Distribution of the values. */
export const spreadChart = ({ groupList }: ItemStatistics) =>
  columnChart({
    categories: (groupList ?? []).map(({ groupValue }) => String(groupValue ?? '')),
    series: [{ name: '样本数', data: (groupList ?? []).map(({ groupNum }) => groupNum) }],
  })

/** The values in the order of their samples, between the limits. */
export function valuesChart({ analyzeList, spcLsl, spcUsl }: ItemStatistics) {
  // Sample indexes start at 0 and labels at 1, so index 2 is labelled "3". Without an index, the
  // position in the list is used.
  const values = analyzeList ?? []
  // A limit becomes a flat line by repeating it for each value. A missing one gets no line.
  const limits = [spcUsl, spcLsl].filter(hasValue)
  return measuresChart({
    categories: values.map(({ index }, at) => String(Number(index ?? at) + 1)),
    series: [
      { name: '检验值', data: values.map(({ measureValue }) => measureValue) },
      ...limits.map(limit => ({ name: '规格限', color: '#cf2f2f', isPlain: true, data: values.map(() => limit) })),
    ],
  })
}
