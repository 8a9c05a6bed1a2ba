import { given, type Visit } from '@/testing/given'
import { checkEntry, checkTask } from './links'
import type { CheckTask } from './service'

const task =
  (checkStatus: number) =>
  async ({ first }: Visit) => {
    const { checkTaskNo } = await first<CheckTask>('me/kzrMeWorkOrderProduction/queryAllTaskPageInfo', {
      checkTaskNo: '',
      checkStatus,
    })
    return { checkTaskNo }
  }

export default [given(checkTask)(task(2)), given(checkEntry)(task(1))]
