import { pageLink } from '@/kit/pages/link'

/** What a process has made. `date`: a day, or a month as "2024-05". Without a process it is the first one of the workshop. */
export const processOutput = pageLink<{ workshop: string; processCode?: string; date: string }>('./detail', '', {
  workshop: true,
  date: true,
})

/** The material that one device was given and gave back. `feedCreateMonth`: the month. */
export const deviceMaterial = pageLink<{
  feedCreateMonth: string
  deviceCode: string
  workShopCode?: string
  workShopName?: string
  processCode?: string
  processName?: string
}>('./details', '', { feedCreateMonth: true, deviceCode: true })
