import { computed, reactive, ref, watch } from 'vue'
import { dropTap } from '@/components/form/dropTap'
import { showLine } from '@/components/lists/showLine'
import { useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { touchOf } from '@/kit/touched'
import { renewTyped } from '@/kit/typed'
import { tellAndRenew } from '@/kit/tellAndRenew'
import { deepClone, isSameId } from '@/utils/tool'
import type { OrderWork } from '../orders/useOrder'
import type { Id, NextStation, OrderProcess, StationReports } from '../records'
import { workReports } from '../service'
import { confirmationBody, confirmationFault, type ConfirmationForm } from './body'
import { confirmationCheck, leaderStart, type Leader } from './check'
import { renewedStations, stationsOf } from './stations'

/** A step on which people wait for the leader, as his to-dos name it. */
interface Todo {
  orderCode?: string
  processId?: Id
}

const emptyForm = (): ConfirmationForm => ({ good: '', bad: '', stations: [], pictures: [], next: undefined })

/** What the group leader confirms of a step of an order. What he has entered stays when the reports come anew. */
export function useConfirmation({ looked, order }: OrderWork, todo: Todo) {
  const orderCode = computed(() => order.value?.orderCode)
  const chosen = ref<Id>()
  const form = reactive(emptyForm())
  const { isTouched, rest, fill } = touchOf(() => form)
  /** What of it came last. */
  let known: Leader & Pick<ConfirmationForm, 'stations'> = emptyForm()

  const steps = Object.assign(
    useReply<OrderProcess[], string>(
      async code => (await workReports.getProcesses(code)).data ?? [],
      [],
      found => turnTo(found.find(({ id }) => isSameId(id, chosen.value)) ?? firstOf(found)),
    ),
    { holdsWork: true },
  )
  const step = computed(() => steps.data.find(({ id }) => isSameId(id, chosen.value)))
  const check = computed(() => confirmationCheck(form, form.stations, step.value?.availableConfirmNum))

  const reports = Object.assign(
    useReply<StationReports[], OrderProcess>(async ({ id }) => (await workReports.getReports(id)).data ?? [], [], take),
    { holdsWork: true },
  )
  /** Where the next step can be done. None: this is the last one. */
  const nextStations = useReply<NextStation[], OrderProcess>(async ({ code }) => {
    const { msg, data } = await workReports.getNextStations(code, order.value!.id)
    return msg === '这是最后一道工序' ? [] : (data?.stationList ?? [])
  }, [])

  /** A to-do counts for its own order only. */
  const firstOf = (found: OrderProcess[]) =>
    todo.processId && isSameId(todo.orderCode, orderCode.value)
      ? found.find(({ processId }) => isSameId(processId, todo.processId))
      : found[0]

  function clear() {
    Object.assign(form, emptyForm())
    known = emptyForm()
    rest()
    reports.reset()
    nextStations.reset()
  }

  function turnTo(wanted?: OrderProcess) {
    if (!isSameId(wanted?.id, chosen.value)) clear()
    chosen.value = wanted?.id
    if (wanted) for (const reply of [reports, nextStations]) void (reply.state === 'none' ? reply.ask(wanted) : reply.again())
  }
  watch(orderCode, code => {
    turnTo()
    steps.reset()
    if (code) void steps.ask(code)
  })

  function take(found: StationReports[]) {
    const stations = stationsOf(step.value!, found)
    const leader = leaderStart(stations, step.value!.availableConfirmNum)
    fill(() => {
      form.stations = renewedStations(form.stations, known.stations, deepClone(stations))
      renewTyped<Leader>(form, { good: known.good, bad: known.bad }, leader)
    })
    known = { ...leader, stations }
    mend()
  }

  /** The leader changes the stations on another page. What was reported meanwhile stands there too. */
  async function changeStations(change: (stations: StationReports[]) => Promise<StationReports[] | undefined>) {
    const before = known.stations
    const id = chosen.value
    const changed = await change(form.stations)
    if (!changed) return
    if (isSameId(id, chosen.value)) form.stations = renewedStations(changed, before, deepClone(known.stations))
    else refuse('工序已变更，请重新添加员工')
  }

  /** The leader's quantities keep to what is open. True: he has to look at them. */
  function mend(typed?: keyof Leader): boolean {
    const { good, bad, fault } = confirmationCheck(form, form.stations, step.value?.availableConfirmNum, typed)
    if (typed || fault) Object.assign(form, { good, bad })
    if (fault) refuse(fault, { duration: 2000 })
    return !!fault
  }

  const book = useBooking()
  const { run: confirm, busy } = useSubmit(
    async () => {
      if (!(await settled()) || mend()) return
      const fault = confirmationFault({ orderCode: orderCode.value, step: step.value, check: check.value })
      if (fault) {
        refuse(fault, { duration: 2500 })
        const made = Object.entries(check.value.stations)
        // In bad pieces, all of them differ together.
        const [differing] = made.find(([, station]) => station.agreesInGood === false) ?? made[0] ?? []
        return differing && showLine(differing)
      }
      const body = confirmationBody(orderCode.value!, step.value!, form)
      const send = () => workReports.confirm(body)
      const sent = await book(send, `${orderCode.value} ${step.value!.id} 班组长报工`).catch(async error => {
        // Somebody may have reported or confirmed meanwhile.
        await steps.again()
        throw error
      })
      if (!sent) return
      clear()
      await tellAndRenew(sent.msg, steps)
    },
    [looked, steps, reports],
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
    turnTo,
    changeStations,
    /** The leader is done with a quantity of his own. */
    leave(typed: keyof Leader) {
      // The same tap may be one on "确认", which would send what nobody has typed.
      if (mend(typed)) dropTap()
    },
    renew: () => orderCode.value && Promise.all([looked.again(), steps.again()]),
    confirm,
    busy,
  }
}

export type Confirming = ReturnType<typeof useConfirmation>
