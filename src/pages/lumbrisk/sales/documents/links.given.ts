/*
 * Provides test queries for both document pages, taken from the first task that the approval list
 * returns for a keyword.
 */
import type { FlowTask } from '@/api/flowable'
import { linkFixture, type FixtureContext } from '@/testing/given'
import { releaseDocument, returnDocument } from './links'

/** Query with which the approval centre opens a pending document. */
async function pendingDocument({ first }: FixtureContext, keyword: string) {
  // The id of the task becomes `appId`, and a missing business key becomes an empty string.
  const { id: appId, businessKey = '', processId } = await first<FlowTask>('flowBefore/List/1', { keyword })
  return { appId, businessKey, processId, isApproval: '1' }
}

export default [
  linkFixture(returnDocument)(visit => pendingDocument(visit, 'TH')),
  linkFixture(releaseDocument)(visit => pendingDocument(visit, 'SF')),
]
