import { pageLink } from '@/kit/pages/link'
import type { RecoveryQuery } from './service'

/**
 * Reports of a process. `date`: a day, or a month such as "2024-05". Without a process, the first one of the workshop is shown.
 */
export const processOutput = pageLink<{ workshop: string; processCode?: string; date: string }>('./detail', '', {
  workshop: true,
  date: true,
})

/** Material issued to a device, and returned from it. */
export const deviceMaterial = pageLink<RecoveryQuery & { deviceCode: string }>('./details', '', {
  feedCreateMonth: true,
  deviceCode: true,
})
