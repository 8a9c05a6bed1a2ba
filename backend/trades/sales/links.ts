/*
 * Registers the page links of sales with the factory. In each entry the accounts follow the label
 * and the path, so one label can lead to different pages.
 */
import type { Trade } from '../../factory'

export const links: Trade = factory => {
  factory.links.push({
    module: 'om',
    name: '销售管理',
    links: [
      [
        '销售订单',
        'order-list/index',
        ...(['vantrel', 'lumbrisk', 'quondel', 'bremoth', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n'] as const),
      ],
      ['销售订单', 'salesOrders/index', 'kelvarn'],
      ['销售发货', 'order-deliver/index', 'vantrel', 'lumbrisk', 'quondel', 'bremoth'],
      ['发货预约', 'send-list/index', 'arvelin', 'arvelin-b', 'arvelin-m', 'arvelin-n'],
      ['销售退货', 'order-return/index', 'vantrel'],
      ['缺货分析', 'shortage-analysis/index', 'vantrel', 'lumbrisk', 'quondel', 'bremoth'],
    ],
  })
  // This trade answers no requests itself.
  return {}
}
