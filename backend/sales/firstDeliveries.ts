import type { SentLine } from '@/pages/_arvelin/kzrcom/deliveries/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { placeFields } from '../warehouse/places'
import type { Stock } from '../warehouse/stock'
import { customerOf, nameOf } from './customers'
import type { KeptDelivery } from './deliveries'
import { customerFields, deliveredLine, orderedFields } from './deliveryLines'
import { deliveryWaysOf } from './deliveryWays'
import type { KeptOrder, Sales } from './index'
import { waysOf } from './ways'

interface First {
  omDeliverorder: string
  omState: string
  /** The order whose lines are delivered, or the customer who gets products without one. */
  from: string
  /** The place of the line in its order, or the code of the product, with so many main units. */
  lines: [what: number | string, quantity: number][]
  writtenBy?: string
  omCancelReason?: string
}

const written: First[] = [
  { omDeliverorder: 'FH2612053', omState: 'draft', from: 'KH-001', lines: [['M-3002', 5]] },
  { omDeliverorder: 'FH2612052', omState: 'draft', from: 'XS2612044', lines: [[1, 120]] },
  { omDeliverorder: 'FH2612051', omState: 'forout', from: 'KH-003', lines: [['M-2002', 24]] },
  { omDeliverorder: 'FH2612050', omState: 'forout', from: 'SO2612001', lines: [[0, 50]], writtenBy: 'dengwei' },
  { omDeliverorder: 'FH2612049', omState: 'forout', from: 'KH-001', lines: [['M-1003', 10]] },
  { omDeliverorder: 'FH2612047', omState: 'cancel', from: 'KH-001', lines: [['M-3002', 8]], omCancelReason: '客户改期' },
  { omDeliverorder: 'FH2612046', omState: 'cancel', from: 'XS2612018', lines: [[0, 2]], omCancelReason: '车辆未到' },
  // The approval centre of lumbrisk asks for it.
  {
    omDeliverorder: 'FH2612008',
    omState: 'waitAudit',
    from: 'KH-002',
    lines: [
      ['M-2001', 600],
      ['M-3002', 4],
    ],
    writtenBy: 'dengwei',
  },
]

const goodsIn = { factoryCode: 'F1', warehouseCode: 'W102' }

/** What has left of an order. Of the newest one some more is on its way. */
const goneOf = ({ omOrder, omProductInfoList }: KeptOrder): First[] => {
  const isOnItsWay = omOrder === 'XS2612044'
  const lines = omProductInfoList.flatMap(({ omStockout }, at): First['lines'] =>
    Number(omStockout) ? [[at, Number(omStockout) + (isOnItsWay ? 10 : 0)]] : [],
  )
  const first = { omDeliverorder: omOrder.replace(/^\D+/, 'FH'), omState: isOnItsWay ? 'outing' : 'haveout' }
  return lines.length ? [{ ...first, from: omOrder, lines, writtenBy: 'hanxue' }] : []
}

/** What was delivered before the day begins, newest first. */
export function firstDeliveries(
  owner: Pick<Person, 'account'>,
  { newId, people, sales, stock }: Pick<Ids, 'newId'> & { people: Person[]; sales: Sales; stock: Stock },
): KeptDelivery[] {
  const { byCustomer, keepsDrafts, asksApproval } = deliveryWaysOf(owner)
  const { counts } = waysOf(owner)
  const orders = sales.ordersOf(owner)
  const isWeighed = owner.account === 'arvelin-b'

  /** Arvelin says from which batches a customer gets his goods. What it weighs leaves in large packages of small packets. */
  function batched(line: SentLine, quantity: number): SentLine {
    const record = stock.records.find(({ materialNo }) => materialNo === line.omProductmodel)
    const { warehouseCode: omDeliverstock, warehouseName: omDeliverstockName } = placeFields(record ?? goodsIn)
    const place = { omDeliverstock, omDeliverstockName }
    if (!record || !owner.account.startsWith('arvelin')) return { ...line, ...place }
    const { id: shelfModelId, batchNo } = record
    const availableQuantity = stock.available(record)
    const batch = { id: newId('deliverBatch'), batchNo, shelfModelId, quantity, availableQuantity }
    const stored = { ...line, ...place, omDeliverstockcn: omDeliverstockName, omDeliverMultipleQuantity: 0 }
    if (!isWeighed) return { ...stored, batchNoList: [batch] }
    if (line.omUnitName !== '千克')
      return { ...stored, saleMethod: 'byKg', saleMethodName: '按公斤', packageAmount: null, batchNoList: [batch] }
    const [packageAmount, grammage] = [20, 250]
    const unitNum = quantity * packageAmount
    const packed = { grammage, unitNum, batchNoUnitNum: (availableQuantity * 1000) / grammage, customGrammage: grammage }
    const weight = { quantity: (unitNum * grammage) / 1000, multipleQuantity: 0, multipleUnitNum: 0 }
    const batchNoList = [{ ...batch, ...packed, ...weight }]
    return { ...stored, saleMethod: 'byLargePackage', saleMethodName: '按大包', packageAmount, batchNoList }
  }

  function kept({ from, lines, writtenBy = owner.account, omCancelReason = '', ...first }: First, at: number): KeptDelivery {
    const order = orders.find(({ omOrder }) => omOrder === from)
    const { customerName, customerAbbr, ...customer } = customerOf(order?.custCode ?? from)!
    const { id: createdBy, realName: createdByName } = people.find(({ account }) => account === writtenBy)!
    return {
      ...first,
      id: newId('salesDelivery'),
      omStatename: nameOf('deliverOrderState', first.omState),
      deliverOrderType: order ? 'order' : 'customer',
      custCode: customer.customerCode,
      custName: customerName,
      custAbbr: customerAbbr,
      omSettlcurrency: customer.settlementCurrency,
      omDeliverdate: timeText(24 * (at - 3)).slice(0, 10),
      omIsinspection: 'false',
      omDeliverremark: order ? '' : '木托打包，防潮',
      remark: '',
      omInputNo: '',
      omTransCompany: '',
      omNetWeight: '',
      omRoughWeight: '',
      omContainerInfo: '',
      omTransType: 'TRUCK',
      omCustContract: customer.contactUser ?? '',
      omCustContractInfo: customer.contact ?? '',
      omCustContractAddr: customer.detailaddress ?? '',
      examineFlag: '',
      omCancelReason,
      createdBy,
      createdByName,
      crossUserPermission: String(writtenBy === 'hanxue'),
      deliverProductList: lines.map(([what, quantity]) => {
        const line = order
          ? orderedFields(order, order.omProductInfoList[Number(what)], counts)
          : customerFields(from, String(what), counts)
        return batched(deliveredLine(line, quantity), quantity)
      }),
      // Nobody has entered any in a draft yet.
      omDeliverCostsList:
        first.omState === 'draft'
          ? []
          : [{ omCostDate: timeText(24 * at).slice(0, 10), omCostItem: '运费', omCostAmount: 380, remark: '' }],
      omDeliverEnclosureList: [],
    }
  }

  return [...written, ...orders.flatMap(goneOf)]
    .filter(
      ({ omState, from }) =>
        (omState !== 'draft' || keepsDrafts) &&
        (omState !== 'waitAudit' || asksApproval) &&
        (byCustomer || !from.startsWith('KH')),
    )
    .sort((one, other) => other.omDeliverorder.localeCompare(one.omDeliverorder))
    .map(kept)
}
