import { refuse } from '../../answers'
import type { Factory, Handler, UserCall } from '../../factory'
import type { Arrival, SentLine } from '../../purchasing/arrivals'
import { arrivalStatuses } from '../../purchasing/arrivals'
import { round } from '../../warehouse/quantities'
import { vendors } from '../../warehouse/suppliers'
import { countsInOrderUnits, ownVendor, pageOfRows, within, type Page } from './asked'
import { createViews } from './views'

export interface ArrivalQuery extends Page {
  status?: string
  segment3?: string
  searchKey?: string
  arrivalNo?: string
  arrivalDateRangeList?: [string, string]
}

export interface SentArrival {
  id?: string | null
  arrivalNo?: string
  status: string
  purchaseType?: string
  segment3?: string
  vendorCode?: string
  shipDate?: string
  purchaseArrivalDetailInfoVOS?: SentLine[]
}

export const headOf = ({ segment3 = 'NORMAL', shipDate, vendorCode, arrivalNo, ...head }: SentArrival) => ({
  purchaseType: segment3,
  ...(shipDate && { shipDate }),
  ...(arrivalNo && { arrivalNo }),
  vendorCode: vendorCode || ownVendor.vendorCode,
  head,
})

/** What the buyer's arrivals and the supplier's deliveries, which are the same records, answer alike. */
export function arrivalChanges({ purchases }: Factory) {
  const { find, byNumber, update, takeLines } = purchases.arrivals
  const views = createViews(purchases)

  const save: Handler = ({ purchaseArrivalDetailInfoVOS: lines = [], status, ...head }: SentArrival, { user }) => {
    const { shipDate, purchaseType, segment3 = purchaseType } = head
    const arrival = head.id ? find(head.id) : byNumber(head.arrivalNo ?? '')
    const answer = update(arrival, lines, status, countsInOrderUnits(user), head)
    if (arrival && 'id' in answer) Object.assign(arrival, shipDate && { shipDate }, segment3 && { purchaseType: segment3 })
    return answer
  }

  /** Of an arrival that still is there. */
  const change =
    <Sent>(act: (arrival: Arrival, sent: Sent, call: UserCall) => unknown): Handler =>
    (sent: Sent & { id?: string; arrivalNo?: string }, call) => {
      const arrival = sent.id ? find(sent.id) : byNumber(sent.arrivalNo ?? '')
      return arrival ? act(arrival, sent, call) : refuse(404, '到货单不存在')
    }

  return {
    save,
    change,
    /** Lines of orders, each with the quantity that is said to arrive. */
    addLines: change((arrival, { purchaseArrivalDetailInfoVOS: lines = [] }: SentArrival, { user }) =>
      takeLines(arrival, lines, ({ arrivalQuantity = 0 }, { unit }) =>
        round(Number(arrivalQuantity) * (countsInOrderUnits(user) ? unit.coefficient : 1)),
      ),
    ),
    countByStatus: (rows: Arrival[]) =>
      Object.entries(arrivalStatuses).map(([prop, label]) => ({
        prop,
        label,
        count: rows.filter(({ status }) => status === prop).length,
      })),
    listed(rows: Arrival[], { searchKey = '', ...query }: ArrivalQuery) {
      const found = rows.filter(
        ({ status, purchaseType, shipDate, arrivalNo, vendorCode }) =>
          (!query.status || status === query.status) &&
          (!query.segment3 || purchaseType === query.segment3) &&
          (!query.arrivalNo || arrivalNo === query.arrivalNo) &&
          within(shipDate, query.arrivalDateRangeList) &&
          [arrivalNo, vendors.find(vendor => vendor.vendorCode === vendorCode)?.vendorName ?? ''].some(text =>
            text.includes(searchKey),
          ),
      )
      return pageOfRows(found.map(views.arrivalHead), query)
    },
  }
}
