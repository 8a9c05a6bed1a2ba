import { done, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import type { Person } from '../../people'
import { lineOf, prices, type Order, type OrderLine } from '../../purchasing/orders'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import type { Stock } from '../../warehouse/stock'
import { vendorOf } from '../../warehouse/suppliers'
import { ledFlow } from '../flowable'
import { namesPurchaseUnit } from './asked'
import { boughtItem, createViews, itemFields } from './views'

interface SentLine {
  id?: string
  itemCode: string
  orderQuantity: number
  convertOrderQuantity: number
  convertOrderUnitCode: string
  convertOrderUnitName: string
  convertCoefficient: number | string
  discountPrice: number | string
  planArrivalDate: string
  remark: string
}
interface SentOrder {
  id?: string
  orderType: string
  segment3: string
  vendorCode: string
  orderDate: string
  purchaseOrderDetailInfoVOS: SentLine[]
  /** With it, the order goes through a flow. */
  processId?: string
  ccUserList?: string[]
}

/** Those who buy, and for which materials. */
const groups = [
  { groupCode: 'CGZ-01', groupName: '原材料采购组', members: ['lumbrisk', 'dengwei'] },
  { groupCode: 'CGZ-02', groupName: '零部件及外购成品采购组', members: ['dengwei', 'xujing'] },
]

/** What was paid for a material by now. */
const paidPrices = (newest = 0) => ({
  purchasePriceHigh: round(newest * 1.2),
  purchasePriceLow: round(newest * 0.9),
  purchasePriceNew: newest,
})

function inStock({ records, available }: Stock, materialNo: string) {
  const lying = records.filter(record => record.materialNo === materialNo)
  return { stockQuantity: sumOf(lying, ({ quantity }) => quantity), availableQuantity: sumOf(lying, available) }
}

/** A material as a vendor sells it. */
export const soldItem = (materialNo: string, vendorCode: string, stock: Stock) => ({
  ...boughtItem(materialNo),
  ...itemFields(materialNo),
  ...paidPrices(prices[vendorCode]?.[materialNo]),
  ...inStock(stock, materialNo),
})

/** A whole order, as all editions read it; in lumbrisk also writing one, and sending it for approval. */
export const orderForm: Trade = factory => {
  const { stock } = factory
  const { orders } = factory.purchases
  const views = createViews(factory.purchases)

  const groupsOf = (userCode: string) => {
    const { account } = factory.people.find(({ id }) => id === userCode) ?? { account: '' }
    return groups.filter(({ members }) => members.includes(account))
  }
  const buyers = (groupCode?: string) => {
    const accounts = groups.filter(group => !groupCode || group.groupCode === groupCode).flatMap(({ members }) => members)
    const list = factory.people.filter(({ account }) => accounts.includes(account))
    return { list: list.map(({ id, realName }) => ({ userCode: id, userName: realName })) }
  }

  const writtenLine = (line: OrderLine, user: Person) => {
    const { unit, quantity, price } = line
    const { fixedUnit, coefficient, auxiliaryUnitMeasure } = materialOf(line.materialNo)!
    const bought = namesPurchaseUnit(user) && {
      convertOrderUnitCode: unit.code,
      convertOrderUnitName: unit.name,
      convertCoefficient: unit.coefficient,
      convertOrderQuantity: round(quantity / unit.coefficient),
    }
    const asked = round(price * (bought ? unit.coefficient : 1))
    return {
      ...itemFields(line.materialNo),
      auxiliaryFixedUnit: fixedUnit,
      auxiliaryOrderQuantity: Number((quantity * coefficient).toFixed(auxiliaryUnitMeasure)),
      ...bought,
      orderQuantity: quantity,
      purchasePrice: asked,
      discountRate: 100,
      discountPrice: asked,
      purchaseAmount: round(price * quantity),
      taxRate: vendorOf(line.order.vendorCode)!.vat,
      planArrivalDate: line.planArrivalDate,
      remark: line.remark,
      ...line.entered,
      ...inStock(stock, line.materialNo),
      id: line.id,
    }
  }
  const writtenOrder = (order: Order, user: Person) => {
    const { contactUser, contact, vat: taxRate } = vendorOf(order.vendorCode)!
    return {
      contactUser,
      contact,
      taxRate,
      remark: '',
      planArrivalDate: order.lines[0]?.planArrivalDate,
      purchugGroupCode: groups[0].groupCode,
      // He has left the group since.
      purchaser: factory.people[0].id,
      ...views.order(order),
      purchaseOrderDetailInfoVOS: order.lines.map(line => writtenLine(line, user)),
    }
  }

  function approve(order: Order, { account }: Person, copies: string[]) {
    const ended = (passed: boolean) => (order.status = passed ? 'purchaseing' : 'newing')
    const { orderNo: businessKey } = order
    factory.flows.push(ledFlow(factory, { appId: 'kzrYmc', businessKey, launchedBy: account, approver: account, copies, ended }))
  }

  const save: Handler = (sent: SentOrder, { user }) => {
    const { id, orderType, segment3, vendorCode, orderDate, purchaseOrderDetailInfoVOS: lines, processId, ...head } = sent
    const known = orders.find(order => order.id === id)
    if (id && !known) return refuse(404, '采购订单不存在')
    if (known && known.status !== 'newing') return refuse(400, '采购订单已提交，不能修改')
    if (!vendorOf(vendorCode)) return refuse(400, '供应商不存在')
    if (!lines?.length || lines.some(({ orderQuantity }) => !(orderQuantity > 0))) return refuse(400, '采购订单明细有误')
    if (orderType !== 'newing' && !processId) return refuse(400, '采购订单需要审批')
    const order = known ?? { id: factory.newId('purchaseOrder'), orderNo: factory.newNumber('CD'), lines: [] as OrderLine[] }
    const written: Order = Object.assign(order, {
      status: orderType,
      segment3,
      vendorCode,
      orderDate,
      head: { ...head, statusStr: undefined },
    })
    written.lines = lines.map((line, at) => {
      const coefficient = Number(line.convertCoefficient)
      return lineOf(written, at, {
        id: line.id ?? factory.newId('detail'),
        materialNo: line.itemCode,
        quantity: line.orderQuantity,
        unit: { code: line.convertOrderUnitCode, name: line.convertOrderUnitName, coefficient },
        price: Number(line.discountPrice) / coefficient,
        confirm: 'N',
        planArrivalDate: line.planArrivalDate,
        remark: line.remark,
        entered: line,
      })
    })
    if (!known) orders.unshift(written)
    if (processId) approve(written, user, sent.ccUserList ?? [])
    return done(orderType === 'newing' ? '保存成功' : '提交成功')
  }

  return {
    'purchaseOrder/queryRequiredApproval': () => true,
    'purchaseOrder/info/{orderNo}': ({ orderNo }: { orderNo: string }, { user }) => {
      const order = orders.find(entry => entry.orderNo === orderNo)
      return order && writtenOrder(order, user)
    },
    'purchaseOrder/insertPurchaseOrder': save,
    'purchaseOrder/updatePurchaseOrder': save,
    'purchaseOrder/updateMaterialSpec': ({ vendorCode, itemCodeList }: { vendorCode: string; itemCodeList: string[] }) =>
      itemCodeList.map(itemCode => ({ itemCode, vendorMaterialSpec: `${vendorCode}/${itemCode}`, vendorProductName: '' })),
    'purchaseOrder/queryLastPrintByItem': ({ itemCodeList }: { itemCodeList: string[] }) =>
      itemCodeList.map(itemCode => ({ itemCode, lastPrintContentList: [{ printValue: '客供料' }, { printValue: '' }] })),

    'purchugGroup/queryGroupUser': ({ userCode }: { userCode: string }) => {
      const { length } = groupsOf(userCode)
      return { isPurchaser: length > 0, isMultiGroup: length > 1 }
    },
    'purchugGroup/getDefaultGroup': ({ userCode }: { userCode: string }) => {
      const [group] = groupsOf(userCode)
      return { defaultGroup: group?.groupCode, defaultGroupName: group?.groupName }
    },
    'purchugGroup/queryGroupList': ({ userCode }: { userCode: string }) =>
      (userCode ? groupsOf(userCode) : groups).map(({ groupCode, groupName }) => ({ groupCode, groupName })),
    'purchugGroup/getPurchugUserList': () => buyers(),
    'purchugGroup/getGroupPurchugUserList': ({ groupCode }: { groupCode: string }) => buyers(groupCode),
  }
}
