/*
 * Maps two addresses per inspection kind to components that load on first visit. The item list
 * uses the slot link for ipqc and the task link otherwise; the sample page also receives the
 * edition.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { allKinds } from '../kinds'
import { checkItems, itemSamples, slotItems } from '../links'

export const itemsScreens = (edition: QualityEdition): ScreenTable =>
  Object.fromEntries(
    allKinds.flatMap(kind => [
      [
        `${kind}/detailEdit/checkListPage`,
        screen(() => import('./CheckItems.vue'), { kind }, kind === 'ipqc' ? slotItems : checkItems),
      ],
      [`${kind}/detailEdit/detailBatch`, screen(() => import('./ItemSamples.vue'), { kind, edition }, itemSamples)],
    ]),
  )
