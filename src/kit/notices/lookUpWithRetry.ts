import { hasNoAnswer } from '../reportedError'
import { askUser } from './dialog'

/**
 * Looks up something for an entry that the user has just chosen. If no answer comes, the user can repeat the call, and does not
 * have to choose again.
 */
export async function lookUpWithRetry<Result>(lookUp: () => Promise<Result>): Promise<Result> {
  try {
    return await lookUp()
  } catch (error) {
    if (!hasNoAnswer(error) || !(await askUser('网络连接失败，所选内容还没有添加', '提示', '重试'))) throw error
    return lookUpWithRetry(lookUp)
  }
}
