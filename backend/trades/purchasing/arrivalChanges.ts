/*
 * Holds the saving, looking up, counting and listing of arrivals that the buyer's and supplier's
 * handlers have in common. Each change finds its record by id or, failing that, by arrival number,
 * and works on the shared arrival store. Quantities may come in order units, depending on the
 * user, and are converted by the unit's coefficient when lines are added: 3 units with a
 * coefficient of 12 become 36.
 */
import { refuse } from '../../answers'
import type { Factory, Handler, UserCall } from '../../factory'
import type { Arrival, LineBody } from '../../purchasing/arrivals'
import { arrivalStatuses } from '../../purchasing/arrivals'
import { round } from '../../warehouse/quantities'
import { vendors } from '../../warehouse/suppliers'
import { usesOrderUnits, ownVendor, pageOfRows, isWithin, type Page } from './common'
import { createViews } from './views'

export interface ArrivalQuery extends Page {
  status?: string
  segment3?: string
  searchKey?: string
  arrivalNo?: string
  arrivalDateRangeList?: [string, string]
}

export interface ArrivalBody {
  id?: string | null
  arrivalNo?: string
  status: string
  purchaseType?: string
  segment3?: string
  vendorCode?: string
  shipDate?: string
  purchaseArrivalDetailInfoVOS?: LineBody[]
}

/**
 * Ship date and number are left out entirely when blank, so spreading the result over other values
 * does not erase them. A blank vendor becomes the own vendor, and the fields not named here travel
 * on in head.
 */
export const headOf = ({ segment3 = 'NORMAL', shipDate, vendorCode, arrivalNo, ...head }: ArrivalBody) => ({
  purchaseType: segment3,
  ...(shipDate && { shipDate }),
  ...(arrivalNo && { arrivalNo }),
  vendorCode: vendorCode || ownVendor.vendorCode,
  head,
})

/** Handlers shared by the arrivals of the buyer and the deliveries of the supplier, which are the same records. */
export function arrivalChanges({ purchases }: Factory) {
  const { findArrival, byNumber, update, addOrderLines } = purchases.arrivals
  const views = createViews(purchases)

  const save: Handler = ({ purchaseArrivalDetailInfoVOS: lines = [], status, ...head }: ArrivalBody, { user }) => {
    // Either field may carry the purchase type; segment3 wins if both are sent.
    const { shipDate, purchaseType, segment3 = purchaseType } = head
    const arrival = head.id ? findArrival(head.id) : byNumber(head.arrivalNo ?? '')
    const answer = update(arrival, lines, status, usesOrderUnits(user), head)
    // Runs after the update and only if the answer has an id, so any other answer leaves the date
    // and type as they were. Blank values are skipped and do not clear the old ones.
    if (arrival && 'id' in answer) Object.assign(arrival, shipDate && { shipDate }, segment3 && { purchaseType: segment3 })
    return answer
  }

  /** Handler for an existing arrival. */
  const change =
    <Body>(act: (arrival: Arrival, body: Body, call: UserCall) => unknown): Handler =>
    (body: Body & { id?: string; arrivalNo?: string }, call) => {
      // The id takes precedence, and the number is used only without one. The wrapped action runs
      // only with an arrival that was found.
      const arrival = body.id ? findArrival(body.id) : byNumber(body.arrivalNo ?? '')
      return arrival ? act(arrival, body, call) : refuse(404, '到货单不存在')
    }

  return {
    save,
    change,
    /** Adds order lines with the quantities that are announced. */
    addLines: change((arrival, { purchaseArrivalDetailInfoVOS: lines = [] }: ArrivalBody, { user }) =>
      addOrderLines(arrival, lines, ({ arrivalQuantity = 0 }, { unit }) =>
        round(Number(arrivalQuantity) * (usesOrderUnits(user) ? unit.coefficient : 1)),
      ),
    ),
    // Each known status gets an entry, with a count of 0 if no row has it.
    countByStatus: (rows: Arrival[]) =>
      Object.entries(arrivalStatuses).map(([prop, label]) => ({
        prop,
        label,
        count: rows.filter(({ status }) => status === prop).length,
      })),
    // Blank filters are ignored, and the others must all match. The arrival number must be equal,
    // while the search key may be any part of the number or of the vendor's name.
    pageOfArrivals(rows: Arrival[], { searchKey = '', ...query }: ArrivalQuery) {
      const matchingArrivals = rows.filter(
        ({ status, purchaseType, shipDate, arrivalNo, vendorCode }) =>
          (!query.status || status === query.status) &&
          (!query.segment3 || purchaseType === query.segment3) &&
          (!query.arrivalNo || arrivalNo === query.arrivalNo) &&
          isWithin(shipDate, query.arrivalDateRangeList) &&
          [arrivalNo, vendors.find(vendor => vendor.vendorCode === vendorCode)?.vendorName ?? ''].some(text =>
            text.includes(searchKey),
          ),
      )
      // The remaining query still holds the page fields, which pick the page after filtering.
      return pageOfRows(matchingArrivals.map(views.arrivalHead), query)
    },
  }
}
