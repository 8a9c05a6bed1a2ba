import type { ChartData } from '@/components/charts/chart'
import { colourAt, shareColours } from '@/components/charts/palette'
import type { DefectTrend } from '../service'

/** Those of shares, and more for a product with many kinds of defects: two of one colour would lie side by side in the ring. */
export const defectColours = Array.from({ length: 9 }, (_, place) => shareColours[place] ?? colourAt(place))

/** "2024-05" as "24-05". */
const shortMonth = (month: string | null) => (month ?? '').slice(2, 7)

export const defectName = ({ defectType }: { defectType: string | null }) => defectType || '--'

/** How often each kind of defect was found, month by month. */
export const defectTrend = ({ dateList, productDefectList }: DefectTrend): ChartData => ({
  categories: (dateList ?? []).map(shortMonth),
  series: (productDefectList ?? []).map((defect, place) => ({
    name: defectName(defect),
    data: defect.defectNumList ?? [],
    color: defectColours[place % defectColours.length],
  })),
})
