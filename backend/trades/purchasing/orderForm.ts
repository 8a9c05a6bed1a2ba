/*
 * Shows a purchase order with its lines, saves drafts and submitted orders, and answers questions
 * about purchasing groups. Stored lines keep quantity and price in the main unit, while the form
 * enters its price per purchase unit, so save divides by the coefficient and lineDetails
 * multiplies again. A submitted order also starts an approval flow, and the end of that flow sets
 * the status of the order. Orders live in the shared list of factory.purchases, where other trades
 * read them.
 */
import { succeed, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import type { Person } from '../../people'
import { lineOf, prices, type Order, type OrderLine } from '../../purchasing/orders'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import type { Stock } from '../../warehouse/stock'
import { vendorOf } from '../../warehouse/suppliers'
import { newDocumentFlow } from '../flowable'
import { hasPurchaseUnit } from './common'
import { boughtItem, createViews, itemFields } from './views'

/**
 * One line as the form sends it. The field orderQuantity counts in the main unit, but
 * discountPrice is the price of one purchase unit. The coefficient tells how many main units make
 * up one purchase unit.
 */
interface LineBody {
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
/**
 * The field orderType becomes the status of the order: 'newing' keeps a draft, and other values
 * need a processId.
 */
interface OrderBody {
  id?: string
  orderType: string
  segment3: string
  vendorCode: string
  orderDate: string
  purchaseOrderDetailInfoVOS: LineBody[]
  /** Approval flow of a submitted order. Undefined for a draft. */
  processId?: string
  /**
   * Handed to the approval flow as its copies. A missing list counts as empty.
   */
  ccUserList?: string[]
}

/** Purchasing groups with the accounts of their members. */
const groups = [
  { groupCode: 'CGZ-01', groupName: '原材料采购组', members: ['lumbrisk', 'dengwei'] },
  { groupCode: 'CGZ-02', groupName: '零部件及外购成品采购组', members: ['dengwei', 'xujing'] },
]

/** Highest, lowest and latest purchase price of a material. */
const paidPrices = (newest = 0) => ({
  purchasePriceHigh: round(newest * 1.2),
  purchasePriceLow: round(newest * 0.9),
  purchasePriceNew: newest,
})

/**
 * Adds up all stock records of the material. The function available is taken out of the stock
 * object and passed on, so it must work without its object as this.
 */
function stockFields({ records, available }: Stock, materialNo: string) {
  const materialStock = records.filter(record => record.materialNo === materialNo)
  return { stockQuantity: sumOf(materialStock, ({ quantity }) => quantity), availableQuantity: sumOf(materialStock, available) }
}

/** A material with its stock and the prices of a vendor. */
export const soldItem = (materialNo: string, vendorCode: string, stock: Stock) => ({
  ...boughtItem(materialNo),
  ...itemFields(materialNo),
  ...paidPrices(prices[vendorCode]?.[materialNo]),
  ...stockFields(stock, materialNo),
})

/** Details of an order. In lumbrisk, users also write orders and send them for approval. */
export const orderForm: Trade = factory => {
  const { stock } = factory
  const { orders } = factory.purchases
  const views = createViews(factory.purchases)

  // Groups list their members by account, but requests send the user id, so the id is translated
  // first. An unknown id gets an account that no group lists and therefore has no groups.
  const groupsOf = (userCode: string) => {
    const { account } = factory.people.find(({ id }) => id === userCode) ?? { account: '' }
    return groups.filter(({ members }) => members.includes(account))
  }
  // Without a group code, the members of all groups are returned. An account in two groups still
  // appears once, because the result is filtered from the list of people.
  const buyers = (groupCode?: string) => {
    const accounts = groups.filter(group => !groupCode || group.groupCode === groupCode).flatMap(({ members }) => members)
    const list = factory.people.filter(({ account }) => accounts.includes(account))
    return { list: list.map(({ id, realName }) => ({ userCode: id, userName: realName })) }
  }

  // Builds a line for the form from the stored line, the material, the vendor and the current
  // stock. The material and the vendor must exist, or this throws.
  const lineDetails = (line: OrderLine, user: Person) => {
    const { unit, quantity, price } = line
    const { fixedUnit, coefficient, auxiliaryUnitMeasure } = materialOf(line.materialNo)!
    // False for editions without a purchase unit. Spreading it below then adds no fields.
    const purchaseUnit = hasPurchaseUnit(user) && {
      convertOrderUnitCode: unit.code,
      convertOrderUnitName: unit.name,
      convertCoefficient: unit.coefficient,
      convertOrderQuantity: round(quantity / unit.coefficient),
    }
    // The stored price is for one main unit. With a price of 2 and a coefficient of 12, editions
    // with a purchase unit show 24 and the others show 2.
    const unitPrice = round(price * (purchaseUnit ? unit.coefficient : 1))
    // The order of the spreads matters. Fields entered at the last save replace the computed ones
    // above them, while stock and id come later, so that outdated values from the form cannot
    // replace them.
    return {
      ...itemFields(line.materialNo),
      auxiliaryFixedUnit: fixedUnit,
      auxiliaryOrderQuantity: Number((quantity * coefficient).toFixed(auxiliaryUnitMeasure)),
      ...purchaseUnit,
      orderQuantity: quantity,
      purchasePrice: unitPrice,
      discountRate: 100,
      discountPrice: unitPrice,
      purchaseAmount: round(price * quantity),
      taxRate: vendorOf(line.order.vendorCode)!.vat,
      planArrivalDate: line.planArrivalDate,
      remark: line.remark,
      ...line.enteredFields,
      ...stockFields(stock, line.materialNo),
      id: line.id,
    }
  }
  // The values before the spread of views.order are defaults, which the order replaces where it
  // has its own. The arrival date is that of the first line, or undefined without lines.
  const orderDetails = (order: Order, user: Person) => {
    const { contactUser, contact, vat: taxRate } = vendorOf(order.vendorCode)!
    return {
      contactUser,
      contact,
      taxRate,
      remark: '',
      planArrivalDate: order.lines[0]?.planArrivalDate,
      purchugGroupCode: groups[0].groupCode,
      // This person is no longer in the group.
      purchaser: factory.people[0].id,
      ...views.order(order),
      purchaseOrderDetailInfoVOS: order.lines.map(line => lineDetails(line, user)),
    }
  }

  // Starts a flow in which the submitting user is also the approver. When it ends, onEnd releases
  // the order as 'purchaseing' or returns it to 'newing', the only status in which save accepts
  // changes.
  function approve(order: Order, { account }: Person, copies: string[]) {
    const onEnd = (passed: boolean) => (order.status = passed ? 'purchaseing' : 'newing')
    const { orderNo: businessKey } = order
    factory.flows.push(
      newDocumentFlow(factory, { appId: 'kzrYmc', businessKey, launchedBy: account, approver: account, copies, onEnd }),
    )
  }

  const save: Handler = (body: OrderBody, { user }) => {
    const { id, orderType, segment3, vendorCode, orderDate, purchaseOrderDetailInfoVOS: lines, processId, ...head } = body
    const storedOrder = orders.find(order => order.id === id)
    if (id && !storedOrder) return refuse(404, '采购订单不存在')
    if (storedOrder && storedOrder.status !== 'newing') return refuse(400, '采购订单已提交，不能修改')
    if (!vendorOf(vendorCode)) return refuse(400, '供应商不存在')
    // The negated comparison also refuses a missing quantity and NaN, which a test for <= 0 would
    // let through.
    if (!lines?.length || lines.some(({ orderQuantity }) => !(orderQuantity > 0))) return refuse(400, '采购订单明细有误')
    if (orderType !== 'newing' && !processId) return refuse(400, '采购订单需要审批')
    // The new id and number are drawn after all checks, so a refused request does not use any up.
    const order = storedOrder ?? {
      id: factory.newId('purchaseOrder'),
      orderNo: factory.newNumber('CD'),
      lines: [] as OrderLine[],
    }
    // Object.assign changes a stored order in place, so it keeps its id, its number and its
    // position in the list.
    const savedOrder: Order = Object.assign(order, {
      status: orderType,
      segment3,
      vendorCode,
      orderDate,
      head: { ...head, statusStr: undefined },
    })
    // The lines are replaced as a whole: a stored line that the body leaves out is gone, and
    // confirmations start again at 'N'.
    savedOrder.lines = lines.map((line, at) => {
      // Turns the entered price into one per main unit: 24 with a coefficient of 12 is stored as
      // 2.
      const coefficient = Number(line.convertCoefficient)
      return lineOf(savedOrder, at, {
        id: line.id ?? factory.newId('detail'),
        materialNo: line.itemCode,
        quantity: line.orderQuantity,
        unit: { code: line.convertOrderUnitCode, name: line.convertOrderUnitName, coefficient },
        price: Number(line.discountPrice) / coefficient,
        confirm: 'N',
        planArrivalDate: line.planArrivalDate,
        remark: line.remark,
        enteredFields: line,
      })
    })
    // Only a new order is added, at the front of the list. A stored one is already there.
    if (!storedOrder) orders.unshift(savedOrder)
    if (processId) approve(savedOrder, user, body.ccUserList ?? [])
    return succeed(orderType === 'newing' ? '保存成功' : '提交成功')
  }

  return {
    'purchaseOrder/queryRequiredApproval': () => true,
    'purchaseOrder/info/{orderNo}': ({ orderNo }: { orderNo: string }, { user }) => {
      const order = orders.find(entry => entry.orderNo === orderNo)
      return order && orderDetails(order, user)
    },
    'purchaseOrder/insertPurchaseOrder': save,
    'purchaseOrder/updatePurchaseOrder': save,
    'purchaseOrder/updateMaterialSpec': ({ vendorCode, itemCodeList }: { vendorCode: string; itemCodeList: string[] }) =>
      itemCodeList.map(itemCode => ({ itemCode, vendorMaterialSpec: `${vendorCode}/${itemCode}`, vendorProductName: '' })),
    'purchaseOrder/queryLastPrintByItem': ({ itemCodeList }: { itemCodeList: string[] }) =>
      itemCodeList.map(itemCode => ({ itemCode, lastPrintContentList: [{ printValue: '客供料' }, { printValue: '' }] })),

    'purchugGroup/queryGroupUser': ({ userCode }: { userCode: string }) => {
      // One group makes the user a purchaser, and two or more also set isMultiGroup.
      const { length } = groupsOf(userCode)
      return { isPurchaser: length > 0, isMultiGroup: length > 1 }
    },
    'purchugGroup/getDefaultGroup': ({ userCode }: { userCode: string }) => {
      // The first match in the order of groups is the default. Both fields are undefined for a
      // user without a group.
      const [group] = groupsOf(userCode)
      return { defaultGroup: group?.groupCode, defaultGroupName: group?.groupName }
    },
    'purchugGroup/queryGroupList': ({ userCode }: { userCode: string }) =>
      (userCode ? groupsOf(userCode) : groups).map(({ groupCode, groupName }) => ({ groupCode, groupName })),
    'purchugGroup/getPurchugUserList': () => buyers(),
    'purchugGroup/getGroupPurchugUserList': ({ groupCode }: { groupCode: string }) => buyers(groupCode),
  }
}
