import { computed, reactive, ref, watch } from 'vue'
import { cancelTap } from '@/components/form/cancelTap'
import { showLine } from '@/components/lists/showLine'
import { useBooking } from '@/kit/booking'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { trackChanges } from '@/kit/trackChanges'
import { mergeForm } from '@/kit/mergeForm'
import { toastAndReload } from '@/kit/toastAndReload'
import { deepClone, isSameId } from '@/utils/tool'
import type { OrderWork } from '../orders/useOrder'
import type { Id, NextStation, OrderProcess, StationReports } from '../records'
import { workReports } from '../service'
import { confirmationBody, confirmationFault, type ConfirmationForm } from './body'
import { confirmationCheck, proposedInput, type LeaderInput } from './check'
import { mergeStations, stationsOf } from './stations'

/** The to-do from which the page was opened. */
interface Todo {
  orderCode?: string
  processId?: Id
}

const emptyForm = (): ConfirmationForm => ({ good: '', bad: '', stations: [], pictures: [], next: undefined })

/** Form in which a group leader confirms a step of an order. Input stays when the reports are reloaded. */
export function useConfirmation({ orderReply, order }: OrderWork, todo: Todo) {
  const orderCode = computed(() => order.value?.orderCode)
  const selectedId = ref<Id>()
  const form = reactive(emptyForm())
  const { isTouched, markUnchanged, fillSilently } = trackChanges(() => form)
  /** Last state from the service: the base of the merge. */
  let base: LeaderInput & Pick<ConfirmationForm, 'stations'> = emptyForm()

  const steps = Object.assign(
    useReply<OrderProcess[], string>(
      async code => (await workReports.getProcesses(code)).data ?? [],
      [],
      allSteps => selectStep(allSteps.find(({ id }) => isSameId(id, selectedId.value)) ?? initialStep(allSteps)),
    ),
    { hasForm: true },
  )
  const step = computed(() => steps.data.find(({ id }) => isSameId(id, selectedId.value)))
  const check = computed(() => confirmationCheck(form, form.stations, step.value?.availableConfirmNum))

  const reports = Object.assign(
    useReply<StationReports[], OrderProcess>(async ({ id }) => (await workReports.getReports(id)).data ?? [], [], applyReports),
    { hasForm: true },
  )
  /** Stations for the next step. Empty if this is the last one. */
  const nextStations = useReply<NextStation[], OrderProcess>(async ({ code }) => {
    const { msg, data } = await workReports.getNextStations(code, order.value!.id)
    return msg === '这是最后一道工序' ? [] : (data?.stationList ?? [])
  }, [])

  /** The step of the to-do, or the first one if another order is open. */
  const initialStep = (allSteps: OrderProcess[]) =>
    todo.processId && isSameId(todo.orderCode, orderCode.value)
      ? allSteps.find(({ processId }) => isSameId(processId, todo.processId))
      : allSteps[0]

  function clear() {
    Object.assign(form, emptyForm())
    base = emptyForm()
    markUnchanged()
    reports.reset()
    nextStations.reset()
  }

  function selectStep(nextStep?: OrderProcess) {
    if (!isSameId(nextStep?.id, selectedId.value)) clear()
    selectedId.value = nextStep?.id
    if (nextStep)
      for (const reply of [reports, nextStations]) void (reply.state === 'none' ? reply.ask(nextStep) : reply.reload())
  }
  watch(orderCode, code => {
    selectStep()
    steps.reset()
    if (code) void steps.ask(code)
  })

  function applyReports(reportedStations: StationReports[]) {
    const stations = stationsOf(step.value!, reportedStations)
    const proposal = proposedInput(stations, step.value!.availableConfirmNum)
    fillSilently(() => {
      form.stations = mergeStations(form.stations, base.stations, deepClone(stations))
      mergeForm<LeaderInput>(form, { good: base.good, bad: base.bad }, proposal)
    })
    base = { ...proposal, stations }
    correctQuantities()
  }

  /** Takes over the stations that the leader has changed on another page, merged with new reports. */
  async function changeStations(change: (stations: StationReports[]) => Promise<StationReports[] | undefined>) {
    const previousBase = base.stations
    const id = selectedId.value
    const changedStations = await change(form.stations)
    if (!changedStations) return
    if (isSameId(id, selectedId.value)) form.stations = mergeStations(changedStations, previousBase, deepClone(base.stations))
    else showError('工序已变更，请重新添加员工')
  }

  /** Limits the quantities of the leader to what is open. Returns true if the leader has to review them. */
  function correctQuantities(typedField?: keyof LeaderInput): boolean {
    const { good, bad, fault } = confirmationCheck(form, form.stations, step.value?.availableConfirmNum, typedField)
    if (typedField || fault) Object.assign(form, { good, bad })
    if (fault) showError(fault, { duration: 2000 })
    return !!fault
  }

  const book = useBooking()
  const { run: confirm, busy } = useSubmit(
    async () => {
      if (!(await waitForLookups()) || correctQuantities()) return
      const fault = confirmationFault({ orderCode: orderCode.value, step: step.value, check: check.value })
      if (fault) {
        showError(fault, { duration: 2500 })
        const checks = Object.entries(check.value.stations)
        // Bad pieces only match or differ in total, so the first station is shown.
        const [stationCode] = checks.find(([, station]) => station.agreesInGood === false) ?? checks[0] ?? []
        return stationCode && showLine(stationCode)
      }
      const body = confirmationBody(orderCode.value!, step.value!, form)
      const send = () => workReports.confirm(body)
      const reply = await book(send, `${orderCode.value} ${step.value!.id} 班组长报工`).catch(async error => {
        // Somebody may have reported or confirmed meanwhile.
        await steps.reload()
        throw error
      })
      if (!reply) return
      clear()
      await toastAndReload(reply.msg, steps)
    },
    [orderReply, steps, reports],
    [nextStations],
  )

  return {
    form,
    steps,
    step,
    reports,
    nextStations,
    check,
    isUnsaved: isTouched,
    selectStep,
    changeStations,
    leaveField(typedField: keyof LeaderInput) {
      // The same tap may have hit "确认", which would send the corrected quantity unseen.
      if (correctQuantities(typedField)) cancelTap()
    },
    renew: () => orderCode.value && Promise.all([orderReply.reload(), steps.reload()]),
    confirm,
    busy,
  }
}

export type Confirming = ReturnType<typeof useConfirmation>
