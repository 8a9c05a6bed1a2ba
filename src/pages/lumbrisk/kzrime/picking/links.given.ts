/*
 * Gives the picking pages the parameters they are opened with: fixed ones for the three choosing
 * pages, a looked-up id for the detail page.
 */
import { given } from '@/testing/given'
import { lineSideMaterials, requestDetail, tasksOrMaterials, tasksToPick } from './links'
import type { MaterialRequest } from './records'

const workshop = { factoryCode: 'F1', workshopCode: 'C02' }

export default [
  given(requestDetail)(async ({ first }) => {
    // The id comes from a listed request, so none is written down here.
    const { id } = await first<MaterialRequest>('product/pick/page')
    return { id }
  }),
  given(tasksToPick)(async () => ({ pickType: 'billPick', relation: 'Y', ...workshop })),
  given(tasksOrMaterials)(async () => ({ pickType: 'quotaPick', ...workshop })),
  given(lineSideMaterials)(async () => ({ pickType: 'lineEdgePick' })),
]
