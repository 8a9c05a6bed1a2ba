import { inspectionKinds, type InspectionKind } from '@/business/quality/kinds'
import { quality } from '@/business/quality/service'
import { signInAs, type Account } from './signInAs'

/**
 * The first task of that kind and state ("2": to inspect) that a user has. He is signed in. Of those to inspect, the first needs no
 * approval, and the one `at` 1 does.
 */
export async function findInspection(kind: InspectionKind, status = '2', account?: Account, at = 0) {
  await signInAs(account)
  const filters = { headQuery: '', keyword: '', queryStartTime: '', queryEndTime: '', currentPage: 1, pageSize: 20 }
  const { data } = await quality.getTasks({ businessScenario: inspectionKinds[kind].scenario, status, ...filters })
  const { data: task } = await quality.getTask({ taskCheckoutId: data!.records![at].id })
  return task!
}
