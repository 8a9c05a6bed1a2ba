/*
 * Supplies parameters for two links: the id of the first listed safety check, and a fixed
 * selection for factory F1.
 */
import { linkFixture } from '@/testing/given'
import { placeForList, safetyCheck } from './links'

export default [
  linkFixture(safetyCheck)(async ({ first }) => ({ id: (await first<{ id: string }>('yscm/web/record/page')).id })),
  linkFixture(placeForList)(async () => ({ pageType: '1', facCode: 'F1' })),
]
