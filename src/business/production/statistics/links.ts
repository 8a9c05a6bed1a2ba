import { pageLink } from '@/kit/pages/link'
import type { RecoveryQuery } from './service'

/** What a process has made. `date`: a day, or a month as "2024-05". Without a process it is the first one of the workshop. */
export const processOutput = pageLink<{ workshop: string; processCode?: string; date: string }>('./detail', '', {
  workshop: true,
  date: true,
})

/** The material that one device was given and gave back. */
export const deviceMaterial = pageLink<RecoveryQuery & { deviceCode: string }>('./details', '', {
  feedCreateMonth: true,
  deviceCode: true,
})
