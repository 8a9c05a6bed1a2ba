/*
 * Adds the menu links for purchasing and for supplier pages to the factory, and returns no
 * handlers of its own.
 */
import type { Edition } from '../../accounts'
import type { Trade } from '../../factory'

export const links: Trade = factory => {
  const folders = {
    standard: 'vqlmc',
    'standard-c': 'vqlmc',
    'standard-m': 'vqlmc',
    ostrelk: '_ostrelk/vqlwmc',
    kelvarn: '_kelvarn/vqlmc',
  }
  // These editions open purchaseOrder/index under the name for order approval. Lumbrisk is not
  // among them, because it gets the same page under the name for plain orders.
  const withApproval: Edition[] = ['standard', 'arvelin', 'quondel', 'bremoth', 'pelmora', 'ostrelk', 'kelvarn', 'vantrel']
  factory.links.push(
    {
      module: 'mc',
      folders,
      name: '采购管理',
      links: [
        ['采购到货', 'purchaseArrival/index'],
        ['采购订单查询', 'purchaserOrderQuery/index'],
        ['采购订单审批', 'purchaseOrder/index', ...withApproval],
        ['采购订单', 'purchaseOrder/index', 'lumbrisk'],
      ],
    },
    {
      module: 'mc',
      folders,
      name: '供应商协同',
      more: true,
      links: [
        ['供应商送货', 'supplierDeliveryManage/index'],
        ['供应商订单查询', 'supplierOrderQuery/index'],
      ],
    },
  )
  return {}
}
