/*
 * Lists the arrival lines that can still go to inspection and sends chosen quantities of them.
 * Both handlers take the lines from toInspect and compute the remaining quantity in the same way,
 * so the limit matches what the list shows.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Person } from '../../people'
import type { Arrival } from '../../purchasing/arrivals'
import { round } from '../../warehouse/quantities'
import { usesOrderUnits } from './common'
import { createViews } from './views'

/**
 * One line to send, found by its arrival number and line id together. The quantity may come as
 * text and is converted before it is compared.
 */
interface InspectionRequest {
  id: string
  arrivalNo: string
  currentQuantity: number | string
}

/** Sends arrived goods to inspection. */
export const inspections: Trade = factory => {
  const { arrivals } = factory.purchases
  const views = createViews(factory.purchases)

  const linesToInspect = (arrival: Arrival, user: Person) =>
    arrivals.toInspect(arrival).map(line => {
      const view = views.arrivalLine(line, arrival, usesOrderUnits(user))
      // Replaces the arrived quantity of the view with what is left to inspect: 100 arrived and 30
      // inspected gives 70.
      return { ...view, arrivalQuantity: round(line.arrivedQuantity - line.inspectedQuantity) }
    })

  return {
    'purchaseArrival/getCensorshipInfo': (numbers: string[], { user }) =>
      arrivals.all.filter(({ arrivalNo }) => numbers.includes(arrivalNo)).flatMap(arrival => linesToInspect(arrival, user)),
    'purchaseArrival/censorshipArrivalDetail': (requests: InspectionRequest[], { user }) => {
      const requestedLines = requests.map(({ id, arrivalNo, currentQuantity }) => {
        const arrival = arrivals.byNumber(arrivalNo)
        const line = arrival && arrivals.toInspect(arrival).find(entry => entry.id === id)
        return { arrival, line, quantity: Number(currentQuantity) }
      })
      // All requests are checked before the first one is sent, so a refusal changes nothing. The
      // test !(quantity > 0) also catches NaN, which Number returns for text that is not a number.
      if (
        requestedLines.some(
          ({ line, quantity }) => !line || !(quantity > 0) || quantity > round(line.arrivedQuantity - line.inspectedQuantity),
        )
      )
        return refuse(400, '送检数量超出到货数量，请刷新')
      // The assertions hold because the check above refused requests without a line, and a line is
      // only found within an arrival.
      for (const { arrival, line, quantity } of requestedLines) arrivals.inspect(user, arrival!, line!, quantity)
      return undefined
    },
    'common/queryTaskCheckoutId/{inspectionNo}': ({ inspectionNo }: { inspectionNo: string }, { user }) => ({
      id: factory.inspections.idOf(user, inspectionNo),
    }),
  }
}
