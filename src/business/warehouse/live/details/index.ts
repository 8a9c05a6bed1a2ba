import { screen } from '@/kit/pages/screens'
import { liveDetail } from '../links'
import type { LiveService } from '../service'
import type { DetailSide } from './detailSides'

export { issueSide, receiptSide, type DetailSide } from './detailSides'

/** Page of a completed or closed document. */
export const detailScreen = (service: LiveService, side: DetailSide) =>
  screen(() => import('./LiveDetail.vue'), { service, side }, liveDetail)
