import type { OrderFile, SalesOrder } from '@/business/sales/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { nameOf, placesOf } from './customers'
import { totalsOf } from './figures'
import { firstOrders, type FirstOrder } from './firstOrders'
import { headFor, namesBeside } from './heads'
import type { KeptOrder } from './index'
import { firstLine } from './lines'
import { waysOf } from './ways'

const day = (daysAhead: number) => timeText(-24 * daysAhead).slice(0, 10)

const drawing: OrderFile = { fileName: '', omEnclosurename: '支架安装位置.png', omEnclosuretext: 'scratch.png' }
const contract: OrderFile = { fileName: '', omEnclosurename: '销售合同.pdf', omEnclosuretext: 'report.pdf' }

/** What customers have ordered before the day begins, with its figures as the edition of the account keeps them. */
export function firstBook(account: string, { newId }: Pick<Ids, 'newId'>, people: Person[]) {
  const { counts, asksApproval } = waysOf({ account })
  const nameOfPerson = (wanted: string) => people.find(person => person.account === wanted)!.realName

  return firstOrders.map(({ lines, taxRate = 13, ...first }: FirstOrder, at): KeptOrder => {
    // Some of the newest one has left by now.
    const [omOrderdate, omContracttime, omExpectedtime] = [day(-at - 3), day(20 - at), day(18 - at)]
    const customer = headFor(first.custCode)
    const sold = lines.map((line, index) => ({
      ...firstLine(line, counts, first.custCode, taxRate, placesOf(customer.omSettlcurrency)),
      omProductinfoid: newId('salesOrderLine'),
      omProductindex: String((index + 1) * 10),
      omExpectedtime,
      omProductExpectedTime: omContracttime,
    }))
    const head: SalesOrder = {
      omOrder: first.omOrder,
      omState: first.omState,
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
    return {
      ...head,
      ...namesBeside(head, people),
      omStateCn: nameOf('omState', first.omState),
      id: newId('salesOrder'),
      requiredApproval: String(!!asksApproval || first.approval === 'byUser'),
      crossUserPermission: String(!first.ownOnly),
      createdBy: nameOfPerson(first.writtenBy ?? account),
      ...totalsOf(sold),
      omProductInfoList: sold,
      files: first.hasFiles ? [drawing] : [],
      contractFiles: first.hasFiles ? [contract] : [],
    }
  })
}
