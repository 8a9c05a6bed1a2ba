import { computed, reactive, watch } from 'vue'
import { neededIf, useReply } from '@/kit/reply'
import { touchOf } from '@/kit/touched'
import { decimal, reserveDecimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { isSameId, validatenull } from '@/utils/tool'
import type { ProcessStation, Quantity, ReportingUser, ReportUnit, WageInfo, WorkOrderProcess } from '../records'
import { workOrders } from '../service'
import { buildWorkOrderReport } from './body'
import { lastShift, newReport, ownName, type Side } from './form'
import { countsPieces, reportRules } from './rules'
import { countedIn, toMainUnit } from './units'
import type { ReportBasics } from './useReportBasics'
import { wageMode, wageOf, type WageMode } from './wages'

export interface ReportWays {
  /** Where the user has said that he stands. */
  stationCode?: string
  /** What was made is said also where people are paid by the hour alone: arvelin. */
  alwaysCounts?: boolean
}

/** The report on one step of an order, as it is entered. */
export function useReportForm(process: WorkOrderProcess, basics: ReportBasics, { stationCode, alwaysCounts }: ReportWays = {}) {
  const form = reactive(newReport(process))
  form.station = process.stationList?.find(station => isSameId(station.stationCode, stationCode)) ?? form.station
  /** Prices that the user has typed over those of the service. */
  const typedPrices = reactive<WageInfo>({})
  /** Times that the page has set are no entry. */
  let proposed = { start: form.start, end: form.end }
  function setTimes(times = lastShift()) {
    proposed = times
    Object.assign(form, times)
  }
  /** Whoever has emptied a field again has entered nothing, though he may have chosen its unit. */
  const touch = touchOf(() => {
    const { station, reporter, good, bad, defects, start, end, tapped } = form
    const isProposed = start === proposed.start && end === proposed.end
    return { station, reporter, good, bad, defects, times: isProposed ? [] : [start, end], tapped, typedPrices }
  })
  // It is typed in the main unit until the user chooses another one.
  watch(
    () => basics.units.data,
    () => (form.unit ??= basics.mainUnit()),
    { immediate: true },
  )

  /** What the service pays for this step, to this person, at this station. */
  const prices = useReply<WageInfo>((): Promise<WageInfo | null> => {
    const { orderCode, processCode } = process
    const asked = { orderCode, processCode, repWorkAccount: form.reporter.account, stationCode: form.station?.stationCode ?? '' }
    return basics.unlessRefused(workOrders.getPrices(asked), prices.data)
  }, {})
  const currentPrices = computed<WageInfo>(() => ({ ...prices.data, ...typedPrices }))
  function dropPrices() {
    delete typedPrices.piece
    delete typedPrices.time
  }

  const hours = useReply<{ diff?: Quantity }>(async () => {
    return form.start && form.end ? basics.hoursBetween(form.start, form.end) : {}
  }, {})

  watch(
    [() => String(form.reporter.account), () => form.station?.stationCode],
    () => {
      dropPrices()
      // None of somebody else, or of another station, stands there meanwhile.
      prices.reset()
      void prices.ask()
    },
    { immediate: true, flush: 'sync' },
  )
  /** `renewTimes` moves both times on together: the hours between them are the same, and stay in sight while they are asked for. */
  let isMovingOn = false
  watch(
    () => [form.start, form.end],
    () => {
      if (isMovingOn) return
      hours.reset()
      void hours.ask()
    },
    { immediate: true, flush: 'sync' },
  )

  /** Whoever types what a piece earns is paid for it, though it be nothing. */
  const isPieceTyped = () => 'piece' in typedPrices && !decimal(typedPrices.piece).eq(decimal(prices.data.piece))
  const mode = computed(() => {
    const chosen = form.tapped || (isPieceTyped() ? 'piece' : '')
    return wageMode(basics.settings.data, chosen, currentPrices.value)
  })
  /** What he has typed a piece to earn needs no price of the service. */
  const neededPrices = neededIf(() => !!mode.value && !(mode.value === 'piece' && isPieceTyped()), prices)
  const paid = computed(() => ({ mode: mode.value, prices: currentPrices.value, hours: hours.data.diff ?? 0 }))
  /** Nothing, as long as nobody knows the prices, or the hours that are paid. */
  const wageText = computed(() => {
    const isKnown = neededPrices.state === 'answered' && (mode.value !== 'time' || hours.state === 'answered')
    const wage = wageOf(mode.value, currentPrices.value, toMainUnit(form.good), paid.value.hours)
    return isKnown ? String(reserveDecimal(wage, 6)) : ''
  })

  return {
    form,
    basics,
    countsPieces: computed(() => alwaysCounts || countsPieces(basics.settings.data)),
    ...touch,
    prices,
    typedPrices,
    currentPrices,
    hours,
    mode,
    wageText,
    /** What a button that sends it has to wait for. */
    needs: [basics.settings, basics.units, neededPrices, neededIf(() => mode.value === 'time', hours)],

    /** The order may have gone on since it was opened. */
    renewProcess({ toDoNumber, availableNumber }: WorkOrderProcess) {
      Object.assign(form.process, { toDoNumber, availableNumber })
    },
    /** They end now until something is entered. */
    renewTimes() {
      const now = lastShift()
      if (touch.isTouched() || now.end === form.end) return
      isMovingOn = true
      setTimes(now)
      isMovingOn = false
      void hours.again()
    },
    /** A quantity as its field shows it. What is typed there counts in the unit that is chosen then. */
    shown: (side: Side) => countedIn(form[side], form.unit),
    count(side: Side, value: Quantity) {
      form[side] = validatenull(value) ? { value: '' } : { value, unit: form.unit }
    },
    chooseUnit(unit: ReportUnit) {
      form.unit = unit
    },
    /** A second tap takes the station away. */
    chooseStation(station: ProcessStation) {
      form.station = isSameId(form.station?.stationCode, station.stationCode) ? undefined : station
    },
    chooseReporter(user: ReportingUser = ownName()) {
      form.reporter = { realName: user.realName, account: user.account }
    },
    choosePay(kind: WageMode) {
      form.tapped = kind
    },
    resetQuantities() {
      Object.assign(form, { good: { value: '' }, bad: { value: '' }, defects: [] })
    },
    resetTimes: () => setTimes(),
    resetWage() {
      dropPrices()
      form.tapped = ''
      void prices.again()
    },

    fault: () => firstFailure(reportRules, { form, settings: basics.settings.data, mode: mode.value }),
    body: () => buildWorkOrderReport(form, paid.value),
  }
}
export type WorkOrderForm = ReturnType<typeof useReportForm>
