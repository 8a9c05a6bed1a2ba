/*
 * Computes the bell curve from its peak to the right, as chart data with fixed points.
 */
import type { ChartData } from '@/components/charts/chart'
import { reserveDecimal } from '@/utils/decimal'

const points = Array.from({ length: 300 }, (_, at) => at)
/**
 * At point 0 this gives 1 / √(2π), about 0.398942.
 */
const density = (x: number) => Math.exp(-(x ** 2) / 2) / Math.sqrt(2 * Math.PI)

/** Right half of the standard normal distribution. */
export const normalCurve = (): ChartData => ({
  categories: points.map(String),
  series: [
    {
      name: '标准正态分布',
      isPlain: true,
      data: points.map(at => reserveDecimal(density(at / Math.sqrt(points.length)), 6)),
    },
  ],
})
