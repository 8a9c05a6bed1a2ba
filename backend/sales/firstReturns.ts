/*
 * Builds the returns that an account starts with, from a fixed table. Each row is resolved to an
 * order or, failing that, to a customer. Its lines are first built as delivery lines with the
 * helpers that deliveries use, and `returnedLine` then renames their fields. The head is completed
 * last, because its totals are sums over the finished lines. Orders come from `sales` and
 * warehouses from `deliveries`, so both must exist before this runs.
 */
import type { DeliveryLine } from '@/business/sales/deliveries/records'
import type { ReturnLine } from '@/pages/vantrel/sales/returns/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { placeFields } from '../warehouse/places'
import { sumOf } from '../warehouse/quantities'
import { customerOf, nameOf } from './customers'
import type { Deliveries } from './deliveries'
import { customerFields, deliveredLine, orderedFields } from './deliveryLines'
import type { Sales } from './index'
import type { ReturnRecord } from './returns'

interface InitialReturn {
  omReturnNo: string
  /**
   * Stored as it stands. Unlike deliveries, returns are not filtered by the rules of an edition.
   */
  omState: string
  /** Number of the order, or code of the customer for a return without an order. */
  from: string
  /** Index of the order line, or code of the product, with the quantity in main units. */
  lines: [product: number | string, quantity: number][]
  /**
   * Defaults to the owner of the list. The account must be in `people`.
   */
  writtenBy?: string
}

/**
 * Keep the newest first: the rows are not sorted later, and their position sets the date. Returned
 * quantities stay within the `deliveredQuantity` of the order lines in `firstOrders`: 3 and 4 of
 * 20, 5 of 80, and 12 of 36.
 */
const initialReturns: InitialReturn[] = [
  { omReturnNo: 'TH2612006', omState: 'draft', from: 'KH-001', lines: [['M-2001', 24]] },
  // The approval centre lists this return.
  { omReturnNo: 'TH2612005', omState: 'waitAudit', from: 'SO2612001', lines: [[1, 12]], writtenBy: 'dengwei' },
  { omReturnNo: 'TH2612004', omState: 'draft', from: 'XS2612044', lines: [[0, 3]] },
  { omReturnNo: 'TH2612003', omState: 'warehousing', from: 'XS2612015', lines: [[0, 5]] },
  { omReturnNo: 'TH2612001', omState: 'havein', from: 'XS2612044', lines: [[0, 4]], writtenBy: 'hanxue' },
]

/** Converts a delivery line into a return line, whose fields have other names. */
function returnedLine(line: DeliveryLine): ReturnLine {
  // The fields with delivery names are taken out in steps, so that `same` holds only what both
  // kinds of line share. A field that is not taken out here reaches the return under its delivery
  // name.
  const { omOrder: omOrderno, deliverUnit, deliverUnitName, deliverUnitMeasure, deliverUnitQuantity, ...more } = line
  const { deliverUnitPrice, deliverTaxUnitPrice, omDeliverquantity, omFzDeliverQuantity, ...others } = more
  const { omDeliverAmount, omTaxDeliverAmount, ...same } = others
  return {
    ...same,
    omOrderno,
    returnUnit: deliverUnit,
    returnUnitName: deliverUnitName,
    returnUnitMeasure: deliverUnitMeasure,
    returnUnitQuantity: deliverUnitQuantity,
    returnUnitPrice: deliverUnitPrice,
    returnTaxUnitPrice: deliverTaxUnitPrice,
    omReturnQuantity: omDeliverquantity,
    fzQuantity: omFzDeliverQuantity,
    omReturnAmount: omDeliverAmount,
    omTaxReturnAmount: omTaxDeliverAmount,
    hasCoefficient: true,
    coefficient: line.fzCoefficient,
  }
}

/** Accounts with returns. Only vantrel creates them; `standard` is for the tests that open every screen. */
const accountsWithReturns = ['vantrel', 'standard']

/** Initial returns of an account, newest first. */
export function firstReturns(
  owner: Pick<Person, 'account'>,
  { newId, people, sales, deliveries }: Pick<Ids, 'newId'> & { people: Person[]; sales: Sales; deliveries: Deliveries },
): ReturnRecord[] {
  // Leaves before `sales` is asked, so accounts without returns do not cause their orders to be
  // created.
  if (!accountsWithReturns.includes(owner.account)) return []
  return initialReturns.map(({ from, lines, writtenBy = owner.account, ...fields }, at) => {
    // A customer code matches neither the id nor the number of an order, so `order` is undefined
    // and the return counts as one by customer.
    const order = sales.find(owner, from)
    const customer = customerOf(order?.custCode ?? from)!
    const { id: createdBy, realName: createdByName } = people.find(({ account }) => account === writtenBy)!
    const returnProductList = lines.map(([product, quantity]) => {
      // The unit rule is fixed to `anyUnit` here, whereas deliveries take it from the sales rules
      // of the account.
      const line = order
        ? orderedFields(order, order.omProductInfoList[Number(product)], 'anyUnit')
        : customerFields(from, String(product), 'anyUnit')
      // There is no fallback warehouse as in deliveries, so each product in the table needs a
      // record that `usualRecord` can find.
      const place = placeFields(deliveries.usualRecord(line.omProductmodel)!)
      // The warehouse code is stored under two keys that differ only in the case of one letter.
      // Change both together.
      return {
        ...returnedLine(deliveredLine(line, quantity)),
        omReturnStock: place.warehouseCode,
        omReturnstock: place.warehouseCode,
        omReturnstockName: place.warehouseName,
      }
    })
    // The first return is dated yesterday and the fifth five days ago. `omReturnQuantity` of the
    // head adds up `returnUnitQuantity`, not the line field that shares its name.
    return {
      ...fields,
      id: newId('salesReturn'),
      omStatename: nameOf('returnOrderState', fields.omState),
      omReturndiMension: order ? 'order' : 'customer',
      omReturnType: 'hasDeliverReturn',
      omReturnDate: timeText(24 * (at + 1)).slice(0, 10),
      custCode: customer.customerCode,
      custName: customer.customerName,
      custAbbr: customer.customerAbbr,
      omSettlcurrency: customer.settlementCurrency,
      omCustContract: customer.contactUser ?? '',
      omCustContractInfo: customer.contact ?? '',
      omCustContractAddr: customer.detailaddress ?? '',
      remark: '包装破损',
      createdBy,
      createdByName,
      omReturnQuantity: sumOf(returnProductList, line => line.returnUnitQuantity),
      omReturnAmount: sumOf(returnProductList, line => line.omReturnAmount),
      omTaxReturnAmount: sumOf(returnProductList, line => line.omTaxReturnAmount),
      returnProductList,
    }
  })
}
