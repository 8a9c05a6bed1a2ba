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
      ['缺货分析', 'shortage-analysis/index', 'vantrel', 'lumbrisk', 'quondel', 'bremoth'],
    ],
  })
  return {}
}
