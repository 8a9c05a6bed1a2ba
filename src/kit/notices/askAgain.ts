import { wasLost } from '../refused'
import { askUser } from './dialog'

/**
 * Looks up something for what the user has just chosen, and would have to choose anew without it. Where no answer came, he can have it
 * asked again: the network may be back.
 */
export async function askAgain<Result>(lookUp: () => Promise<Result>): Promise<Result> {
  try {
    return await lookUp()
  } catch (error) {
    if (!wasLost(error) || !(await askUser('网络连接失败，所选内容还没有添加', '提示', '重试'))) throw error
    return askAgain(lookUp)
  }
}
