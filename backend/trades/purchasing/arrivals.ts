import { done, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import type { Person } from '../../people'
import { arrivalStatuses } from '../../purchasing/arrivals'
import { vendorOf } from '../../warehouse/suppliers'
import { arrivalChanges, headOf, type ArrivalQuery, type SentArrival } from './arrivalChanges'
import { countsInOrderUnits } from './asked'
import { createViews } from './views'

/** What the buyer has of the goods that arrive. */
export const arrivals: Trade = factory => {
  const { arrivals: book } = factory.purchases
  const views = createViews(factory.purchases)
  const { save, addLines, change, countByStatus, listed } = arrivalChanges(factory)

  const ofBuyer = () => book.all.filter(({ bySupplier, status }) => !bySupplier || !['newing', 'nullify'].includes(status))

  /** A new arrival with lines of orders. The reply names it behind a comma. */
  function create(sent: SentArrival, user: Person) {
    const { purchaseArrivalDetailInfoVOS: lines = [], status, purchaseType, shipDate, ...head } = sent
    const arrival = book.add({ purchaseType: purchaseType || 'NORMAL', shipDate, head })
    const refusal = book.takeLines(arrival, lines, (line, source) => book.quantityOf(line, source, countsInOrderUnits(user)))
    if (refusal) {
      book.remove(arrival)
      return refusal
    }
    arrival.status = status
    return arrival
  }

  const saveByHand: Handler = (sent: SentArrival, call) => {
    const known = sent.arrivalNo ? book.byNumber(sent.arrivalNo) : undefined
    if (sent.arrivalNo && !known) return refuse(404, '到货单不存在')
    const vendor = vendorOf(sent.vendorCode ?? '')
    if (!vendor) return refuse(400, '供应商不存在')
    const { vendorCode, mustConfirm } = vendor
    const arrival = known ?? book.add({ arrivalType: 'arrivalHand' })
    const answer = save({ ...sent, id: arrival.id } as never, call)
    if ('id' in (answer as object)) Object.assign(arrival, { vendorCode, arrivalConfirm: mustConfirm ? 'Y' : 'N' })
    else if (!known) book.remove(arrival)
    return answer
  }

  return {
    'purchaseArrival/getList': (query: ArrivalQuery) => listed(ofBuyer(), query),
    'purchaseArrival/getStatusCount': () => countByStatus(ofBuyer()),
    'purchaseArrival/{id}': change((arrival, sent: SentArrival, { method }) => {
      if (method === 'PUT') {
        if (arrival.status !== 'newing') return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
        return void Object.assign(arrival, headOf(sent))
      }
      if (!['newing', 'nullify'].includes(arrival.status)) return refuse(400, '到货单已送货，不能删除')
      book.remove(arrival)
      return done('删除成功')
    }),
    'purchaseArrival/changeStatus/{change}': ({ change: changed }: { change: string }) => {
      const [id, status] = changed.split('&')
      const arrival = book.find(id)
      if (!arrival) return refuse(404, '到货单不存在')
      if (arrival.lines.some(line => line.stored || line.inspected)) return refuse(400, '到货单已入库或送检，不能作废')
      arrival.status = status
      return undefined
    },

    'purchaseArrival/createByPurchaseOrder': (sent: SentArrival, { user }) => {
      const answer = create(sent, user)
      return 'arrivalNo' in answer ? done(`新增成功,${answer.arrivalNo}`) : answer
    },
    'purchaseArrival/createAutoByPurchaseOrder': (sent: SentArrival, { user }) => {
      const answer = create(sent, user)
      if (!('arrivalNo' in answer)) return answer
      book.storeAtOnce(answer)
      return views.wholeArrival(answer, countsInOrderUnits(user))
    },
    'purchaseArrival/autoStockInByWeb/{arrivalNo}': change(arrival => book.storeGoods(arrival)),

    'purchaseArrival/info/{id}': change((arrival, _, { user }) => {
      const whole = views.wholeArrival(arrival, countsInOrderUnits(user))
      // In most editions, whoever asks by the id is not told it again.
      return countsInOrderUnits(user) ? whole : { ...whole, id: undefined }
    }),
    'purchaseArrivalDetail/createByPurchaseOrder': addLines,
    'purchaseArrivalDetail/{id}': ({ id }: { id: string }) => {
      const arrival = book.all.find(({ lines }) => lines.some(line => line.id === id))
      if (!arrival) return refuse(404, '到货明细不存在')
      if (arrival.status !== 'newing') return refuse(400, '到货单已送货，不能删除')
      arrival.lines = arrival.lines.filter(line => line.id !== id)
      return done('删除成功')
    },
    'purchaseArrival/updateArrivalAndDetail': save,
    'purchaseArrival/createArrival': saveByHand,
    'purchaseArrival/createSourcePurchaseArrival': saveByHand,
    'purchaseArrival/updateHandArrivalAndDetail': saveByHand,
  }
}
