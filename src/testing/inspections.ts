import { inspectionKinds, type InspectionKind } from '@/business/quality/kinds'
import { quality } from '@/business/quality/service'
import { signInAs, type Account } from './signInAs'

/**
 * Signs in, and returns an inspection task of a kind and a state ("2": to be inspected). `at` is its position in the list: of the
 * tasks to be inspected, the first needs no approval, the second does.
 */
export async function findInspection(kind: InspectionKind, status = '2', account?: Account, at = 0) {
  await signInAs(account)
  const filters = { headQuery: '', keyword: '', queryStartTime: '', queryEndTime: '', currentPage: 1, pageSize: 20 }
  const { data } = await quality.getTasks({ businessScenario: inspectionKinds[kind].scenario, status, ...filters })
  const { data: task } = await quality.getTask({ taskCheckoutId: data!.records![at].id })
  return task!
}
