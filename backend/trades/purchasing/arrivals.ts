/*
 * Answers the buyer's requests about arrivals: listing and counting them, creating them from order
 * lines or by hand, changing, storing and deleting them. The handlers share the arrival book of
 * the factory and the helpers from arrivalChanges. A new arrival is added to the book before its
 * contents are checked and is removed again if they are refused. Callers tell success from refusal
 * by looking for a key such as arrivalNo or id in the answer.
 */
import { succeed, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import type { Person } from '../../people'
import { arrivalStatuses } from '../../purchasing/arrivals'
import { vendorOf } from '../../warehouse/suppliers'
import { arrivalChanges, headOf, type ArrivalQuery, type ArrivalBody } from './arrivalChanges'
import { usesOrderUnits } from './common'
import { createViews } from './views'

/** Arrivals, as the buyer uses them. */
export const arrivals: Trade = factory => {
  const { arrivals: book } = factory.purchases
  const views = createViews(factory.purchases)
  const { save, addLines, change, countByStatus, pageOfArrivals } = arrivalChanges(factory)

  // Arrivals made by a supplier stay hidden from the buyer while they are 'newing' or 'nullify'.
  // The list and the status counts both start here, so they cover the same arrivals.
  const buyerArrivals = () =>
    book.all.filter(({ isFromSupplier, status }) => !isFromSupplier || !['newing', 'nullify'].includes(status))

  /** Creates an arrival with order lines. Returns the arrival, or a refusal. */
  function create(body: ArrivalBody, user: Person) {
    // Fields not named here end up in head, so a new body field is kept there unless it is taken
    // out in this line.
    const { purchaseArrivalDetailInfoVOS: lines = [], status, purchaseType, shipDate, ...head } = body
    const arrival = book.add({ purchaseType: purchaseType || 'NORMAL', shipDate, head })
    const refusal = book.addOrderLines(arrival, lines, (line, source) => book.quantityOf(line, source, usesOrderUnits(user)))
    if (refusal) {
      // The arrival was added before its lines were checked, so a refusal has to take it out
      // again.
      book.remove(arrival)
      return refusal
    }
    arrival.status = status
    return arrival
  }

  const saveManual: Handler = (body: ArrivalBody, call) => {
    // A number in the body means that a stored arrival is edited. Without a number, a new arrival
    // is created further down.
    const storedArrival = body.arrivalNo ? book.byNumber(body.arrivalNo) : undefined
    if (body.arrivalNo && !storedArrival) return refuse(404, '到货单不存在')
    const vendor = vendorOf(body.vendorCode ?? '')
    if (!vendor) return refuse(400, '供应商不存在')
    const { vendorCode, mustConfirm } = vendor
    // Both refusals above come before this line, so they leave nothing in the book to remove.
    const arrival = storedArrival ?? book.add({ arrivalType: 'arrivalHand' })
    // The id comes after the spread and replaces an id sent in the body.
    const answer = save({ ...body, id: arrival.id } as never, call)
    // An id in the answer counts as success. After a refusal, only an arrival added by this call
    // is removed, while a stored one stays.
    if ('id' in (answer as object)) Object.assign(arrival, { vendorCode, arrivalConfirm: mustConfirm ? 'Y' : 'N' })
    else if (!storedArrival) book.remove(arrival)
    return answer
  }

  return {
    'purchaseArrival/getList': (query: ArrivalQuery) => pageOfArrivals(buyerArrivals(), query),
    'purchaseArrival/getStatusCount': () => countByStatus(buyerArrivals()),
    'purchaseArrival/{id}': change((arrival, body: ArrivalBody, { method }) => {
      // PUT overwrites the head fields and answers with undefined. Other methods delete the
      // arrival.
      if (method === 'PUT') {
        if (arrival.status !== 'newing') return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
        return void Object.assign(arrival, headOf(body))
      }
      if (!['newing', 'nullify'].includes(arrival.status)) return refuse(400, '到货单已送货，不能删除')
      book.remove(arrival)
      return succeed('删除成功')
    }),
    'purchaseArrival/changeStatus/{change}': ({ change: idAndStatus }: { change: string }) => {
      // The path holds both values joined by '&': '17&nullify' gives the id '17' and the status
      // 'nullify'.
      const [id, status] = idAndStatus.split('&')
      const arrival = book.findArrival(id)
      if (!arrival) return refuse(404, '到货单不存在')
      // One line with stored or inspected goods blocks the change, whichever status is requested.
      if (arrival.lines.some(line => line.storedQuantity || line.inspectedQuantity))
        return refuse(400, '到货单已入库或送检，不能作废')
      arrival.status = status
      return undefined
    },

    'purchaseArrival/createByPurchaseOrder': (body: ArrivalBody, { user }) => {
      const answer = create(body, user)
      return 'arrivalNo' in answer ? succeed(`新增成功,${answer.arrivalNo}`) : answer
    },
    'purchaseArrival/createAutoByPurchaseOrder': (body: ArrivalBody, { user }) => {
      const answer = create(body, user)
      if (!('arrivalNo' in answer)) return answer
      // The goods are stored before the reply is built, so the reply is made from the arrival as
      // it is afterwards.
      book.storeAtOnce(answer)
      return views.wholeArrival(answer, usesOrderUnits(user))
    },
    'purchaseArrival/autoStockInByWeb/{arrivalNo}': change(arrival => book.storeGoods(arrival)),

    'purchaseArrival/info/{id}': change((arrival, _, { user }) => {
      const reply = views.wholeArrival(arrival, usesOrderUnits(user))
      // In most editions, the reply does not repeat the id.
      return usesOrderUnits(user) ? reply : { ...reply, id: undefined }
    }),
    'purchaseArrivalDetail/createByPurchaseOrder': addLines,
    'purchaseArrivalDetail/{id}': ({ id }: { id: string }) => {
      // The request only names the line, so its arrival is found by searching the lines of the
      // whole book.
      const arrival = book.all.find(({ lines }) => lines.some(line => line.id === id))
      if (!arrival) return refuse(404, '到货明细不存在')
      if (arrival.status !== 'newing') return refuse(400, '到货单已送货，不能删除')
      arrival.lines = arrival.lines.filter(line => line.id !== id)
      return succeed('删除成功')
    },
    'purchaseArrival/updateArrivalAndDetail': save,
    'purchaseArrival/createArrival': saveManual,
    'purchaseArrival/createSourcePurchaseArrival': saveManual,
    'purchaseArrival/updateHandArrivalAndDetail': saveManual,
  }
}
