/*
 * Builds a screen table with one lazily loaded page, bound to the edition passed in.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { simpleFill } from '../links'

export const totalsScreens = (edition: QualityEdition): ScreenTable => ({
  'simpleFill/index': screen(() => import('./SimpleFill.vue'), { edition }, simpleFill),
})
