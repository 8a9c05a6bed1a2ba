/*
 * Adds the warehouse groups of page links to the list shared through the factory. The work is a
 * side effect of calling the trade, which handles no requests of its own. Each link begins with a
 * title and a page path, and some carry one or two further texts: '销售出库（新）' has two, '零星领料（新）' has
 * one and '销售出库' has none.
 */
import type { Trade } from '../../factory'

export const links: Trade = factory => {
  // The groups are appended to the existing array, so they follow those added earlier and keep the
  // order written here. Nothing checks for duplicates: calling the trade twice on one factory
  // would list every group twice.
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
        ['其它出库', 'otherStock/index'],
        ['扫码出库', 'scanOut/index'],
      ],
    },
    {
      module: 'im',
      name: '更多出库',
      more: true,
      links: [
        ['采购退货', 'purchaseOut/index'],
        ['委外领料', 'outsourceReceive/index'],
        ['报废出库', 'scrapOut/index'],
        ['零星领料', 'piecemealOut/index'],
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
    {
      module: 'im',
      name: '入库（新）',
      more: true,
      links: [
        ['采购入库（新）', 'purchase_G3/index', 'vantrel', 'lumbrisk'],
        ['生产入库（新）', 'produce_G3/index', 'vantrel', 'lumbrisk'],
        ['生产退料（新）', 'receive_G3/index', 'vantrel'],
        ['其它入库（新）', 'otherInStock_G3/index', 'vantrel'],
        ['报废入库（新）', 'scrap_G3/index', 'vantrel'],
        ['委外退料（新）', 'outsource_G3/index', 'vantrel'],
        ['销售退货（新）', 'salesReturn_G3/index', 'vantrel'],
      ],
    },
    {
      module: 'im',
      name: '出库（新）',
      more: true,
      links: [
        ['销售出库（新）', 'shipment_G3/index', 'vantrel', 'lumbrisk'],
        ['生产领料（新）', 'producePicking_G3/index', 'vantrel'],
        ['零星领料（新）', 'piecemealOut_G3/index', 'vantrel'],
        ['其它出库（新）', 'otherStock_G3/index', 'vantrel'],
        ['采购退货（新）', 'purchaseOut_G3/index', 'vantrel'],
        ['委外领料（新）', 'outsourceReceive_G3/index', 'vantrel'],
        ['委外发料（新）', 'outSourceIssue_G3/index', 'vantrel'],
        ['报废出库（新）', 'scrapOut_G3/index', 'vantrel'],
        ['调拨出库（新）', 'allotStockOut_G3/index', 'vantrel'],
      ],
    },
    {
      module: 'im',
      name: '库内作业（新）',
      more: true,
      links: [
        ['库存移动（新）', 'stockMove_G3/index', 'vantrel'],
        ['库存查询（新）', 'stockCheck_G3/index', 'vantrel'],
        ['库存盘点（新）', 'takeTock_G3/index', 'vantrel'],
      ],
    },
  )
  // The empty object meets the contract of a trade, which has to return its handlers even if there
  // are none.
  return {}
}
