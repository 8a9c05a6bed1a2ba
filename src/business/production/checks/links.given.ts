/*
 * Finds a task through the list query for each of the two page links: status 2 for the result
 * page, 1 for entry.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { checkEntry, checkTask } from './links'
import type { CheckTask } from './service'

const task =
  (checkStatus: number) =>
  async ({ first }: FixtureContext) => {
    const { checkTaskNo } = await first<CheckTask>('me/kzrMeWorkOrderProduction/queryAllTaskPageInfo', {
      checkTaskNo: '',
      checkStatus,
    })
    return { checkTaskNo }
  }

export default [linkFixture(checkTask)(task(2)), linkFixture(checkEntry)(task(1))]
