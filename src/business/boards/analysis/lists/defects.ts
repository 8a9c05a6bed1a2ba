/*
 * Turns the defect numbers of a product into chart data, with months as categories and one series
 * per defect type. Null lists become empty ones, so an answer without data gives an empty chart
 * instead of an error.
 */
import type { ChartData } from '@/components/charts/chart'
import { shareColours } from '@/components/charts/palette'
import type { DefectTrend } from '../service'

/** "2024-05" as "24-05". */
const shortMonth = (month: string | null) => (month ?? '').slice(2, 7)

/**
 * An empty type reads "--" as well, not only null.
 */
export const defectName = ({ defectType }: { defectType: string | null }) => defectType || '--'

/** Number of defects of each type by month. */
export const defectTrend = ({ dateList, productDefectList }: DefectTrend): ChartData => ({
  categories: (dateList ?? []).map(shortMonth),
  series: (productDefectList ?? []).map((defect, index) => ({
    name: defectName(defect),
    data: defect.defectNumList ?? [],
    color: shareColours[index % shareColours.length],
  })),
})
