import type { DeliveryLine } from '@/business/sales/deliveries/records'
import type { ReturnLine } from '@/pages/vantrel/kzriom/returns/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { placeFields } from '../warehouse/places'
import { sumOf } from '../warehouse/quantities'
import { customerOf, nameOf } from './customers'
import type { Deliveries } from './deliveries'
import { customerFields, deliveredLine, orderedFields } from './deliveryLines'
import type { Sales } from './index'
import type { KeptReturn } from './returns'

interface First {
  omReturnNo: string
  omState: string
  /** The order from which something comes back, or the customer who gives back what he has not ordered. */
  from: string
  /** The place of the line in its order, or the code of the product, with so many main units. */
  lines: [what: number | string, quantity: number][]
  writtenBy?: string
}

const written: First[] = [
  { omReturnNo: 'TH2612006', omState: 'draft', from: 'KH-001', lines: [['M-2001', 24]] },
  // The approval centre asks for it.
  { omReturnNo: 'TH2612005', omState: 'waitAudit', from: 'SO2612001', lines: [[1, 12]], writtenBy: 'dengwei' },
  { omReturnNo: 'TH2612004', omState: 'draft', from: 'XS2612044', lines: [[0, 3]] },
  { omReturnNo: 'TH2612003', omState: 'warehousing', from: 'XS2612015', lines: [[0, 5]] },
  { omReturnNo: 'TH2612001', omState: 'havein', from: 'XS2612044', lines: [[0, 4]], writtenBy: 'hanxue' },
]

/** What is delivered of a product, in the words of returns. */
function returnedLine(line: DeliveryLine): ReturnLine {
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

/** Only vantrel writes returns. The walk through all screens opens some as the standard edition. */
const writers = ['vantrel', 'standard']

/** What was given back before the day begins, newest first. */
export function firstReturns(
  owner: Pick<Person, 'account'>,
  { newId, people, sales, deliveries }: Pick<Ids, 'newId'> & { people: Person[]; sales: Sales; deliveries: Deliveries },
): KeptReturn[] {
  if (!writers.includes(owner.account)) return []
  return written.map(({ from, lines, writtenBy = owner.account, ...first }, at) => {
    const order = sales.find(owner, from)
    const customer = customerOf(order?.custCode ?? from)!
    const { id: createdBy, realName: createdByName } = people.find(({ account }) => account === writtenBy)!
    const returnProductList = lines.map(([what, quantity]) => {
      const line = order
        ? orderedFields(order, order.omProductInfoList[Number(what)], 'anyUnit')
        : customerFields(from, String(what), 'anyUnit')
      const place = placeFields(deliveries.usualPlace(line.omProductmodel)!)
      return {
        ...returnedLine(deliveredLine(line, quantity)),
        omReturnStock: place.warehouseCode,
        omReturnstock: place.warehouseCode,
        omReturnstockName: place.warehouseName,
      }
    })
    return {
      ...first,
      id: newId('salesReturn'),
      omStatename: nameOf('returnOrderState', first.omState),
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
