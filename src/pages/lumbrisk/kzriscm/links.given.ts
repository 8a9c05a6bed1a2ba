/*
 * Gives sample parameters for two links: the first listed safety check, and a fixed factory.
 */
import { given } from '@/testing/given'
import { placeForList, safetyCheck } from './links'

export default [
  given(safetyCheck)(async ({ first }) => ({ id: (await first<{ id: string }>('yscm/web/record/page')).id })),
  given(placeForList)(async () => ({ pageType: '1', facCode: 'F1' })),
]
