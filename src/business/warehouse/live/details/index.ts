import { screen } from '@/kit/pages/screens'
import { liveDetail } from '../links'
import type { LiveService } from '../service'
import type { DetailSide } from './detailSides'

export { issueSide, receiptSide, type DetailSide } from './detailSides'

/** A document that is no longer worked on. */
export const detailScreen = (service: LiveService, side: DetailSide) =>
  screen(() => import('./LiveDetail.vue'), { service, side }, liveDetail)
