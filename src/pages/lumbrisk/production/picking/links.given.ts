/*
 * Pairs four page links with functions that return parameters for them; three return fixed values,
 * while the detail page gets the id of a request fetched from the paged list.
 */
import { linkFixture } from '@/testing/given'
import { lineSideMaterials, requestDetail, tasksOrMaterials, tasksToPick } from './links'
import type { MaterialRequest } from './records'

const workshop = { factoryCode: 'F1', workshopCode: 'C02' }

export default [
  linkFixture(requestDetail)(async ({ first }) => {
    const { id } = await first<MaterialRequest>('product/pick/page')
    return { id }
  }),
  linkFixture(tasksToPick)(async () => ({ pickType: 'billPick', relation: 'Y', ...workshop })),
  linkFixture(tasksOrMaterials)(async () => ({ pickType: 'quotaPick', ...workshop })),
  linkFixture(lineSideMaterials)(async () => ({ pickType: 'lineEdgePick' })),
]
