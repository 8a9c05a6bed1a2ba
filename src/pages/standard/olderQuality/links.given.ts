/*
 * Supplies the parameters with which tests open the pages of the older inspections. Ids are taken
 * from lists of the service, the rest are fixed values.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { badProducts, handledProducts, newTask, recordDetail, taskDetail } from './links'

const withBadProducts = async ({ first }: FixtureContext) => {
  const { id } = await first<{ id: string }>('vqlqr/app/v1.0/InspectionPoorHandle/getPoorHandleList')
  return { id }
}

/**
 * The flags are the texts "true" and "false", as the links declare them.
 */
export default [
  linkFixture(recordDetail)(async ({ first }) => {
    // Only a record that is not started is asked for, since completed ones cannot be filled in.
    const { id } = await first<{ id: string }>('vqlqr/app/v1.0/InspectionRecord/getList', { taskStatus: 'noStarted' })
    return { id, isEdit: 'true' }
  }),
  linkFixture(taskDetail)(withBadProducts),
  linkFixture(badProducts)(async visit => ({ ...(await withBadProducts(visit)), isEdit: 'true' })),
  linkFixture(handledProducts)(async visit => ({
    ...(await withBadProducts(visit)),
    count: 3,
    isComplete: 'false',
    readonly: 'false',
  })),
  linkFixture(newTask)(async () => ({ performType: 'productionCheck' })),
]
