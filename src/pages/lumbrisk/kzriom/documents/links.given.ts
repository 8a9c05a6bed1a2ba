/*
 * Supplies arguments for visiting both approval documents, from the first waiting task found by
 * keyword: "TH" for returns, "SF" for releases.
 */
import type { FlowTask } from '@/api/flowable'
import { given, type Visit } from '@/testing/given'
import { releaseDocument, returnDocument } from './links'

/** As the approval centre opens what waits for the user. */
async function waiting({ first }: Visit, keyword: string) {
  // The task's `id` is passed on as `appId`.
  const { id: appId, businessKey = '', processId } = await first<FlowTask>('flowBefore/List/1', { keyword })
  return { appId, businessKey, processId, isApproval: '1' }
}

export default [given(returnDocument)(visit => waiting(visit, 'TH')), given(releaseDocument)(visit => waiting(visit, 'SF'))]
