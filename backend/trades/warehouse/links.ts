import type { Trade } from '../../factory'

export const links: Trade = factory => {
  factory.links.push(
    {
      module: 'im',
      name: '库内作业',
      links: [
        ['库存移动', 'stockMove/index'],
        ['库存查询', 'stockCheck/index'],
        ['库存盘点', 'takeTock/index'],
      ],
    },
    {
      module: 'im',
      name: '出库',
      links: [
        ['销售出库', 'shipment/index'],
        ['生产领料', 'producePicking/index'],
        ['其他出库', 'otherStock/index', 'standard', 'vantrel'],
        ['其他出库', 'otherStock/form', 'lumbrisk', 'arvelin', 'arvelin-b'],
        ['扫码出库', 'scanOut/index'],
      ],
    },
    {
      module: 'im',
      name: '入库',
      links: [
        ['采购入库', 'purchase/index'],
        ['生产入库', 'produce/index'],
        ['其它入库', 'otherInStock/index'],
        ['扫码入库', 'scanIn/index'],
      ],
    },
    {
      module: 'im',
      name: '更多入库',
      more: true,
      links: [
        ['生产退料', 'receive/index'],
        ['报废入库', 'scrap/index'],
        ['委外退料', 'outsource/index'],
        ['销售退货', 'salesReturn/index'],
      ],
    },
  )
  return {}
}
