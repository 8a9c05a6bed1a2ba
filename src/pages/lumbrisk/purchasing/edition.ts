/*
 * Adapts the shared purchasing pages to priced arrivals by replacing parts of the order-unit
 * edition, which is spread first so that later entries win. Lines for a new arrival go through
 * `pricedLine`, while lines added to an existing one go through `addedLine`.
 */
import { purchasingInOrderUnits, type PurchasingEdition } from '@/business/purchasing/edition'
import { arrivalDetail } from '@/business/purchasing/links'
import type { OrderLine, Quantity } from '@/business/purchasing/records'
import { normalPurchase } from '@/business/purchasing/usePurchaseTypes'
import { roundToPlaces, pricedLine } from './choice/priced'
import { handArrival, orderArrival } from './links'
import { service } from './service'

/** Order line that can be added to an existing arrival. */
interface OpenLine extends OrderLine {
  saleOrderNoList?: unknown
  salesOrderLineNo?: string
  auxiliaryQuantity?: Quantity
  purchaser?: string
  moneyDecimal?: Quantity
  unitDecimal?: Quantity
}

export const edition: PurchasingEdition = {
  ...purchasingInOrderUnits,
  service,
  createOptions: [{ label: '手工新增', address: handArrival.address }],
  pageFor: ({ arrivalType }) => (arrivalType === 'arrivalHand' ? arrivalDetail : orderArrival).address,
  orderSearch: no => ({ type: normalPurchase, orderNo: no, searchKey: no }),
  // Rounded to the places of the unit, or to a whole number if these are unknown.
  openQuantity: line => roundToPlaces(purchasingInOrderUnits.openQuantity(line), line),
  excessText: '大于未到货数量！',
  // A proposed 0 is kept; only a missing quantity becomes empty.
  proposedQuantity: ({ convertShipQuantity }) => convertShipQuantity ?? '',
  newLine: pricedLine,
  // `moneyDecimal` must come along, because the amount is later rounded with the value in the
  // line.
  addedLine: (line: OpenLine) => ({
    ...purchasingInOrderUnits.addedLine(line),
    itemCode: line.itemCode,
    saleOrderNoList: line.saleOrderNoList,
    salesOrderLineNo: line.salesOrderLineNo,
    auxiliaryUnitCode: line.auxiliaryUnitCode,
    auxiliaryUnitQuantity: line.auxiliaryQuantity,
    purchaser: line.purchaser,
    convertShipQuantity: line.convertShipQuantity,
    moneyDecimal: line.moneyDecimal,
    unitDecimal: line.unitDecimal,
  }),
}
