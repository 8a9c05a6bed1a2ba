/*
 * Holds the draft of one delivery and connects the parts that work on it: head, supply, line
 * choice and sending all change or read the same `form`. After a load, `phaseOf` decides whether
 * the record may be edited here; then `open` starts the head and, for a stored delivery, the
 * supply, or else `close` receives the record. Before sending, `isComplete` combines the faults of
 * the head, the lines and the edition's checks, and shows one of them beside the part it concerns.
 */
import { computed } from 'vue'
import { useParts } from '@/components/useParts'
import { useDraft } from '@/kit/draft'
import { customerFirst } from '../customerFirst'
import { createLineMatcher, hasSameContent } from '../lineMatching'
import { firstFault } from './checks'
import { editionForChanges } from './deliveryState'
import type { DeliveryEdition } from './edition'
import { useDeliveryHead } from './head/useDeliveryHead'
import {
  deliveryFormData,
  newDelivery,
  stockFigures,
  deliveryContent,
  deliveryLineContent,
  type DeliveryFormData,
} from './deliveryFormData'
import { lineFault } from './lines/rules'
import type { DeliveryLine, StoredDelivery } from './records'
import { useLineChoice } from './useLineChoice'
import { useSendDelivery } from './useSendDelivery'
import { useSupply } from './useSupply'

const emptyDelivery = (): StoredDelivery => ({ ...newDelivery(), id: '' })

/**
 * State of the delivery form. Without `number` it creates a delivery. `close` is called if the delivery has become read-only, or
 * if another edition record applies to it.
 */
export function useDeliveryForm(edition: DeliveryEdition, number: string, close: (loaded: StoredDelivery) => void) {
  const load = async (): Promise<StoredDelivery | null> =>
    number ? (await edition.service.querySingleDeliverOrderInfo(number)).data : emptyDelivery()

  /**
   * The state in which the delivery is edited, or false if the form has to close. Changes made in another state are discarded.
   */
  const phaseOf = (loaded: StoredDelivery) =>
    loaded.id ? editionForChanges(loaded, edition) === edition && loaded.omState : 'new'
  const matchLines = createLineMatcher(deliveryLineContent)
  // `form` and the work behind `open` are assigned further down, from the result of `useDraft` and
  // after it. These callbacks must therefore not run before that call has returned.
  const formDataOf = (loaded: StoredDelivery): DeliveryFormData => matchLines(deliveryFormData(loaded), form)
  const draftState = useDraft(load, formDataOf, {
    start: deliveryFormData(emptyDelivery()),
    phaseOf,
    closedMessage: '发货单状态已变化，不能再修改',
    keyOf: ({ row_id }: DeliveryLine) => row_id,
    fieldGroups: [edition.counting.figures],
    ignoredFields: stockFigures,
    // A stored delivery with an empty `omState` also makes `phaseOf` falsy, so it closes the form
    // just as a change of edition does.
    onLoaded: loaded => void (phaseOf(loaded) ? open(loaded) : close(loaded)),
  })
  const { stored: delivery, draft: form, fill, markSaved } = draftState
  const head = useDeliveryHead(form, { edition, fill })
  const supply = useSupply(form, edition, fill)
  const { addLines, adding } = useLineChoice(form, { edition, head, supply })
  function open({ id }: StoredDelivery) {
    head.open()
    if (id) void supply.open()
  }

  const { part, refuseHead, refuseLines } = useParts()

  function findFault() {
    const { dimensionType: origin, omIsinspection } = form.head
    // The limits are read at the moment of the check, because `supply` replaces them after each
    // lookup. `omIsinspection` is compared as text: only the string 'true' counts as inspected.
    const context = { edition, origin, limits: supply.limits.value, isInspected: omIsinspection === 'true' }
    const lines = () => lineFault(form.lines, context)
    return firstFault(edition.checks, { form, lacksAddress: head.lacksAddress, lineFault: lines })
  }
  /** Whether the delivery can be sent. Shows the user the first error if not. */
  function isComplete() {
    const headFault = head.fault()
    const fault = findFault()
    // The order of the branches is the order in which the user sees faults. With a fault in the
    // head and no lines, only the head fault is shown; the missing lines come up at the next
    // attempt.
    if (headFault) refuseHead(headFault)
    else if (!form.lines.length) refuseLines('请选择产品信息')
    else if (fault?.line) refuseLines(fault.text, fault.line.row_id)
    else if (fault) refuseHead(fault.text)
    else return true
    return false
  }

  // `sending` is taken out of the returned actions because the page gets it within `busy`,
  // together with `adding`.
  const { sending, ...sendActions } = useSendDelivery(form, {
    edition,
    stored: delivery,
    load,
    hasFormContent: loaded => hasSameContent(deliveryFormData(loaded), form, deliveryContent),
    isComplete,
    markSaved,
    onRefused: supply.open,
    needs: [...head.needs, ...supply.needs],
  })

  return {
    ...sendActions,
    delivery,
    form,
    head,
    supply,
    part,
    canSwitchTo: customerFirst(form, !!number),
    addLines,
    busy: computed(() => adding.value || sending.value),
  }
}
