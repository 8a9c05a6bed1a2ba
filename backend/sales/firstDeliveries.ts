/*
 * Builds the deliveries that an account starts with, from a fixed table and from what its orders
 * say has been shipped. Both sources yield the same short form, which is filtered by the rules of
 * the edition, sorted by number and only then expanded by `deliveryRecord`. That function finds
 * the order or customer, converts the lines and passes them through `withBatches` for warehouse
 * and batch. Stock is only read here: nothing is deducted for these deliveries.
 */
import type { SentLine } from '@/pages/arvelin/sales/deliveries/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { placeFields } from '../warehouse/places'
import type { Stock } from '../warehouse/stock'
import { customerOf, nameOf } from './customers'
import type { DeliveryRecord } from './deliveries'
import { customerFields, deliveredLine, orderedFields } from './deliveryLines'
import { deliveryRulesOf } from './deliveryRules'
import type { OrderRecord, Sales } from './index'
import { salesRulesOf } from './salesRules'

interface InitialDelivery {
  omDeliverorder: string
  /**
   * Rows in `draft` or `waitAudit` are dropped for editions without drafts or approval.
   */
  omState: string
  /** Number of the order, or code of the customer for a delivery without an order. */
  from: string
  /** Index of the order line, or code of the product, with the quantity in main units. */
  lines: [product: number | string, quantity: number][]
  /**
   * Account of the writer, who must be in `people`. Without it, the owner of the list is the
   * writer.
   */
  writtenBy?: string
  omCancelReason?: string
}

/**
 * The order of the rows is free, since the result is sorted by number. A number must not repeat
 * the digits of an order with shipped lines, because `shippedDelivery` reuses those digits.
 */
const initialDeliveries: InitialDelivery[] = [
  { omDeliverorder: 'FH2612053', omState: 'draft', from: 'KH-001', lines: [['M-3002', 5]] },
  { omDeliverorder: 'FH2612052', omState: 'draft', from: 'XS2612044', lines: [[1, 120]] },
  { omDeliverorder: 'FH2612051', omState: 'forout', from: 'KH-003', lines: [['M-2002', 24]] },
  { omDeliverorder: 'FH2612050', omState: 'forout', from: 'SO2612001', lines: [[0, 50]], writtenBy: 'dengwei' },
  { omDeliverorder: 'FH2612049', omState: 'forout', from: 'KH-001', lines: [['M-1003', 10]] },
  { omDeliverorder: 'FH2612047', omState: 'cancel', from: 'KH-001', lines: [['M-3002', 8]], omCancelReason: '客户改期' },
  { omDeliverorder: 'FH2612046', omState: 'cancel', from: 'XS2612018', lines: [[0, 2]], omCancelReason: '车辆未到' },
  // The approval centre of lumbrisk lists this delivery.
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

/**
 * Place for products that have no stock record.
 */
const finishedGoods = { factoryCode: 'F1', warehouseCode: 'W102' }

/** Delivery of all that an order line says has been shipped. For the newest order, 10 more are on their way. */
const shippedDelivery = ({ omOrder, omProductInfoList }: OrderRecord): InitialDelivery[] => {
  const isOnItsWay = omOrder === 'XS2612044'
  // The index is taken before lines without shipments are dropped, so it still points into the
  // order. If only the second line has shipped 36, the result is `[[1, 36]]`. With an `omStockout`
  // of 20, the order that is on its way gives 30.
  const lines = omProductInfoList.flatMap(({ omStockout }, at): InitialDelivery['lines'] =>
    Number(omStockout) ? [[at, Number(omStockout) + (isOnItsWay ? 10 : 0)]] : [],
  )
  // The leading letters are replaced, so XS2612044 becomes FH2612044 and SO2612007 becomes
  // FH2612007.
  const first = { omDeliverorder: omOrder.replace(/^\D+/, 'FH'), omState: isOnItsWay ? 'outing' : 'haveout' }
  return lines.length ? [{ ...first, from: omOrder, lines, writtenBy: 'hanxue' }] : []
}

/** Initial deliveries of an account, newest first. */
export function firstDeliveries(
  owner: Pick<Person, 'account'>,
  { newId, people, sales, stock }: Pick<Ids, 'newId'> & { people: Person[]; sales: Sales; stock: Stock },
): DeliveryRecord[] {
  // A flag that the edition leaves out is undefined and counts as no. For bremoth, which sets none
  // of the three, only FH2612050 and FH2612046 remain from the table.
  const { canOmitOrder, hasDrafts, requiresApproval } = deliveryRulesOf(owner)
  const { counts } = salesRulesOf(owner)
  // This creates the orders of the account if nothing has asked for them yet.
  const orders = sales.ordersOf(owner)
  const isWeighed = owner.account === 'arvelin-b'

  /**
   * Adds warehouse and batches to a line. Only arvelin names batches; goods that it weighs are delivered in large packages of
   * small packets.
   */
  function withBatches(line: SentLine, quantity: number): SentLine {
    // The first stock record of the product decides both the warehouse and the batch.
    const record = stock.records.find(({ materialNo }) => materialNo === line.omProductmodel)
    const { warehouseCode: omDeliverstock, warehouseName: omDeliverstockName } = placeFields(record ?? finishedGoods)
    const place = { omDeliverstock, omDeliverstockName }
    // Without a stock record there is no batch to name, so even an arvelin line then gets only its
    // warehouse.
    if (!record || !owner.account.startsWith('arvelin')) return { ...line, ...place }
    const { id: shelfModelId, batchNo } = record
    const availableQuantity = stock.available(record)
    const batch = { id: newId('deliverBatch'), batchNo, shelfModelId, quantity, availableQuantity }
    const storedLine = { ...line, ...place, omDeliverstockcn: omDeliverstockName, omDeliverMultipleQuantity: 0 }
    if (!isWeighed) return { ...storedLine, batchNoList: [batch] }
    if (line.omUnitName !== '千克')
      return { ...storedLine, saleMethod: 'byKg', saleMethodName: '按公斤', packageAmount: null, batchNoList: [batch] }
    const [packageAmount, grammage] = [20, 250]
    // Here `quantity` counts large packages. For 5 of them, `unitNum` is 5 * 20 = 100 packets,
    // which weigh 100 * 250 / 1000 = 25 kg. An available stock of 40 kg would be 40 * 1000 / 250 =
    // 160 packets.
    const unitNum = quantity * packageAmount
    const packetFields = { grammage, unitNum, batchNoUnitNum: (availableQuantity * 1000) / grammage, customGrammage: grammage }
    const weight = { quantity: (unitNum * grammage) / 1000, multipleQuantity: 0, multipleUnitNum: 0 }
    // `weight` must be spread last, since its `quantity` in kilograms replaces the number of
    // packages in `batch`.
    const batchNoList = [{ ...batch, ...packetFields, ...weight }]
    return { ...storedLine, saleMethod: 'byLargePackage', saleMethodName: '按大包', packageAmount, batchNoList }
  }

  function deliveryRecord(
    { from, lines, writtenBy = owner.account, omCancelReason = '', ...fields }: InitialDelivery,
    at: number,
  ): DeliveryRecord {
    // No match means that `from` is a customer code. It must then be known to `customerOf`, or the
    // destructuring below throws.
    const order = orders.find(({ omOrder }) => omOrder === from)
    const { customerName, customerAbbr, ...customer } = customerOf(order?.custCode ?? from)!
    const { id: createdBy, realName: createdByName } = people.find(({ account }) => account === writtenBy)!
    // `at` is the position after filtering and sorting. The first delivery is due in three days,
    // the fourth today and the sixth was due two days ago.
    return {
      ...fields,
      id: newId('salesDelivery'),
      omStatename: nameOf('deliverOrderState', fields.omState),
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
      deliverProductList: lines.map(([product, quantity]) => {
        // `product` is an index into the order's lines when there is an order, and a product code
        // otherwise.
        const line = order
          ? orderedFields(order, order.omProductInfoList[Number(product)], counts)
          : customerFields(from, String(product), counts)
        return withBatches(deliveredLine(line, quantity), quantity)
      }),
      // Drafts have no costs yet.
      omDeliverCostsList:
        fields.omState === 'draft'
          ? []
          : [{ omCostDate: timeText(24 * at).slice(0, 10), omCostItem: '运费', omCostAmount: 380, remark: '' }],
      omDeliverEnclosureList: [],
    }
  }

  // Filtering comes before `deliveryRecord`, so dropped rows neither use up ids nor shift the
  // dates. The prefix KH tells customer codes from order numbers. Comparing the numbers as text
  // works because they all have the same length.
  return [...initialDeliveries, ...orders.flatMap(shippedDelivery)]
    .filter(
      ({ omState, from }) =>
        (omState !== 'draft' || hasDrafts) &&
        (omState !== 'waitAudit' || requiresApproval) &&
        (canOmitOrder || !from.startsWith('KH')),
    )
    .sort((one, other) => other.omDeliverorder.localeCompare(one.omDeliverorder))
    .map(deliveryRecord)
}
