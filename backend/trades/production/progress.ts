/*
 * Lists production tasks with their order and process data, page by page. The order status is
 * tested on the task itself, the workshop and keyword on its taskView, so the first filter has to
 * run before the mapping.
 */
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { taskView } from './tasks'

interface ProgressQuery {
  /**
   * Searched in order code, product name and process name, with case respected. If missing, it
   * becomes an empty string, which matches everything.
   */
  keyword?: string
  workShopCode?: string
  /** 2: only running orders. */
  orderStatus: number
  pageNo: number
  pageSize: number
}

/** Progress of the orders, by process. */
export const productionProgress: Trade = ({ links, production: { tasks } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['生产进度', 'production-progress/index', 'lumbrisk']] })

  return {
    'kzrMeWorkOperateRecordDetail/queryAppProductionProcessPage': ({
      keyword = '',
      workShopCode,
      orderStatus,
      ...page
    }: ProgressQuery) =>
      pageOf(
        tasks.all
          .filter(({ order }) => orderStatus !== 2 || order.status === '1')
          .map(taskView)
          .filter(
            task =>
              (!workShopCode || task.workShopCode === workShopCode) &&
              [task.orderCode, task.productName, task.processName].some(text => text.includes(keyword)),
          ),
        page,
      ),
  }
}
