import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { Arrival } from '../../purchasing/arrivals'
import { round } from '../../warehouse/quantities'
import { countsInOrderUnits } from './asked'
import { createViews } from './views'

interface SentToInspection {
  id: string
  arrivalNo: string
  currentQuantity: number | string
}

/** What has arrived is sent to inspection. */
export const inspections: Trade = factory => {
  const { arrivals } = factory.purchases
  const views = createViews(factory.purchases)

  const linesToInspect = (arrival: Arrival, user: Person) =>
    arrivals.toInspect(arrival).map(line => {
      const shown = views.arrivalLine(line, arrival, countsInOrderUnits(user))
      return { ...shown, arrivalQuantity: round(line.arrived - line.inspected) }
    })

  return {
    'purchaseArrival/getCensorshipInfo': (numbers: string[], { user }) =>
      arrivals.all.filter(({ arrivalNo }) => numbers.includes(arrivalNo)).flatMap(arrival => linesToInspect(arrival, user)),
    'purchaseArrival/censorshipArrivalDetail': (sent: SentToInspection[], { user }) => {
      const found = sent.map(({ id, arrivalNo, currentQuantity }) => {
        const arrival = arrivals.byNumber(arrivalNo)
        const line = arrival && arrivals.toInspect(arrival).find(entry => entry.id === id)
        return { arrival, line, quantity: Number(currentQuantity) }
      })
      if (found.some(({ line, quantity }) => !line || !(quantity > 0) || quantity > round(line.arrived - line.inspected)))
        return refuse(400, '送检数量超出到货数量，请刷新')
      for (const { arrival, line, quantity } of found) arrivals.inspect(user, arrival!, line!, quantity)
      return undefined
    },
    'common/queryTaskCheckoutId/{inspectionNo}': ({ inspectionNo }: { inspectionNo: string }, { user }) => ({
      id: factory.inspections.idOf(user, inspectionNo),
    }),
  }
}
