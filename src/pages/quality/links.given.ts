/*
 * Gives five of the links from `./links` the values they are opened with; where a page needs an
 * id, it is first asked of a list of the service.
 */
import { given, type Visit } from '@/testing/given'
import { badProducts, handledProducts, newTask, recordDetail, taskDetail } from './links'

const withBadProducts = async ({ first }: Visit) => {
  const { id } = await first<{ id: string }>('vqlqr/app/v1.0/InspectionPoorHandle/getPoorHandleList')
  return { id }
}

export default [
  given(recordDetail)(async ({ first }) => {
    // A task of this state can be filled in unless it has `unOperate`, and the page compares
    // `isEdit` with the text "true".
    const { id } = await first<{ id: string }>('vqlqr/app/v1.0/InspectionRecord/getList', { taskStatus: 'noStarted' })
    return { id, isEdit: 'true' }
  }),
  given(taskDetail)(withBadProducts),
  given(badProducts)(async visit => ({ ...(await withBadProducts(visit)), isEdit: 'true' })),
  given(handledProducts)(async visit => ({
    ...(await withBadProducts(visit)),
    count: 3,
    isComplete: 'false',
    readonly: 'false',
  })),
  given(newTask)(async () => ({ performType: 'productionCheck' })),
]
