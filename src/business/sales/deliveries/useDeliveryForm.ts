import { computed } from 'vue'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { customerFirst } from '../customerFirst'
import { recogniser, saySame } from '../recognised'
import { firstFault } from './checks'
import { writtenBy } from './deliveryState'
import type { DeliveryEdition } from './edition'
import { useDeliveryHead } from './head/useDeliveryHead'
import { deliveryInHand, newDelivery, stockFigures, writtenIn, writtenInLine, type DeliveryInHand } from './deliveryInHand'
import { lineFault } from './lines/rules'
import type { DeliveryLine, StoredDelivery } from './records'
import { useLineChoice } from './useLineChoice'
import { useSendDelivery } from './useSendDelivery'
import { useSupply } from './useSupply'

const unwritten = (): StoredDelivery => ({ ...newDelivery(), id: '' })

/** A delivery as it is written, kept and sent; a new one without `number`. `close`: it is only read by now, or written otherwise. */
export function useDeliveryForm(edition: DeliveryEdition, number: string, close: (found: StoredDelivery) => void) {
  const load = async (): Promise<StoredDelivery | null> =>
    number ? (await edition.service.querySingleDeliverOrderInfo(number)).data : unwritten()

  /** What was typed for another state does not count. */
  const phaseOf = (found: StoredDelivery) => (found.id ? writtenBy(found, edition) === edition && found.omState : 'new')
  const recognised = recogniser(writtenInLine)
  const inHand = (found: StoredDelivery): DeliveryInHand => recognised(deliveryInHand(found), form)
  const written = useDraft(load, inHand, {
    start: deliveryInHand(unwritten()),
    phaseOf,
    closed: '发货单状态已变化，不能再修改',
    keyOf: ({ row_id }: DeliveryLine) => row_id,
    together: [edition.counting.figures],
    besides: stockFigures,
    taken: found => void (phaseOf(found) ? open(found) : close(found)),
  })
  const { stored: delivery, draft: form, fill, wasKept } = written
  const head = useDeliveryHead(form, { edition, fill })
  const supply = useSupply(form, edition, fill)
  const { addLines, adding } = useLineChoice(form, { edition, head, supply })
  function open({ id }: StoredDelivery) {
    head.open()
    if (id) void supply.open()
  }

  const { part, refuseHead, refuseLines } = useParts()

  function findFault() {
    const { dimensionType: from, omIsinspection } = form.head
    const ways = { edition, from, limits: supply.limits.value, isInspected: omIsinspection === 'true' }
    const lines = () => lineFault(form.lines, ways)
    return firstFault(edition.checks, { form, lacksAddress: head.lacksAddress, lineFault: lines })
  }
  /** Whether it can be sent. Tells the user what he has to mend. */
  function isComplete() {
    const missing = head.fault()
    const fault = findFault()
    if (missing) refuseHead(missing)
    else if (!form.lines.length) refuseLines('请选择产品信息')
    else if (fault?.line) refuseLines(fault.text, fault.line.row_id)
    else if (fault) refuseHead(fault.text)
    else return true
    return false
  }

  const { sending, ...ways } = useSendDelivery(form, {
    edition,
    stored: delivery,
    load,
    isKept: found => saySame(deliveryInHand(found), form, writtenIn),
    isComplete,
    wasKept,
    refused: supply.open,
    needs: [...head.needs, ...supply.needs],
  })

  return {
    ...ways,
    delivery,
    form,
    head,
    supply,
    part,
    mayTurn: customerFirst(form, !!number),
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}
