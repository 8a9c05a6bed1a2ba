/*
 * Turns the compact entries of `firstOrders` into complete order records for one account. Each
 * entry passes through `headFor` for the customer's defaults and `firstLine` for its lines.
 * `namesOfCodes` and `totalsOf` then work on the finished head and lines, so they come last. The
 * position of an entry sets its dates, so moving entries changes them.
 */
import type { OrderFile, SalesOrder } from '@/business/sales/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { nameOf, placesOf } from './customers'
import { totalsOf } from './figures'
import { firstOrders, type FirstOrder } from './firstOrders'
import { headFor, namesOfCodes } from './heads'
import type { OrderRecord } from './index'
import { firstLine } from './lines'
import { salesRulesOf } from './salesRules'

/**
 * `timeText` counts hours into the past, hence the minus sign: `day(-3)` is three days ago and
 * `day(20)` is twenty days ahead.
 */
const day = (daysAhead: number) => timeText(-24 * daysAhead).slice(0, 10)

const drawing: OrderFile = { fileName: '', omEnclosurename: '支架安装位置.png', omEnclosuretext: 'scratch.png' }
const contract: OrderFile = { fileName: '', omEnclosurename: '销售合同.pdf', omEnclosuretext: 'report.pdf' }

/** Initial orders of an account, with quantities and prices in the fields that its edition uses. */
export function initialOrders(account: string, { newId }: Pick<Ids, 'newId'>, people: Person[]) {
  const { counts, requiresApproval } = salesRulesOf({ account })
  // The account must exist in `people`, otherwise reading `realName` throws. This covers the
  // account itself and each `writtenBy` in `firstOrders`.
  const nameOfPerson = (personAccount: string) => people.find(person => person.account === personAccount)!.realName

  // The default of 13 replaces only a missing rate, so an entry with `taxRate: 0` stays untaxed.
  return firstOrders.map(({ lines, taxRate = 13, ...order }: FirstOrder, at): OrderRecord => {
    // The newest order is three days old, since part of it has been shipped.
    const [omOrderdate, omContracttime, omExpectedtime] = [day(-at - 3), day(20 - at), day(18 - at)]
    const customer = headFor(order.custCode)
    // Lines are numbered in tens: 10, 20, 30. `withIndexes` continues from the highest number when
    // lines are added later.
    const orderLines = lines.map((line, index) => ({
      ...firstLine(line, counts, order.custCode, taxRate, placesOf(customer.omSettlcurrency)),
      omProductinfoid: newId('salesOrderLine'),
      omProductindex: String((index + 1) * 10),
      omExpectedtime,
      omProductExpectedTime: omContracttime,
    }))
    const head: SalesOrder = {
      omOrder: order.omOrder,
      omState: order.omState,
      omOrdertype: 'saleOrder',
      omOrderTypeCn: '销售订单',
      ...customer,
      omFaccode: 'F1',
      omFacname: '',
      omMerchandisercn: '',
      omSettlcurrencycn: '',
      omOrderdate,
      omContracttime,
      omExpectedtime,
      omOrdertaxrate: String(taxRate),
      omContractNo: '',
      omContractforcetime: '',
      omTradeterms: '',
      remark: '',
      examineFlag: '',
    }
    // The order of the spreads matters: `namesOfCodes` must follow `head` to replace the blank
    // names of factory, merchandiser and currency.
    return {
      ...head,
      ...namesOfCodes(head, people),
      omStateCn: nameOf('omState', order.omState),
      id: newId('salesOrder'),
      requiredApproval: String(!!requiresApproval || order.approval === 'byUser'),
      crossUserPermission: String(!order.ownOnly),
      createdBy: nameOfPerson(order.writtenBy ?? account),
      ...totalsOf(orderLines),
      omProductInfoList: orderLines,
      files: order.hasFiles ? [drawing] : [],
      contractFiles: order.hasFiles ? [contract] : [],
    }
  })
}
