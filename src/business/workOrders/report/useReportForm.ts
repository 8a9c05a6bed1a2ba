import { computed, reactive, watch } from 'vue'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { trackChanges } from '@/kit/trackChanges'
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

export interface ReportOptions {
  /** Code of the station that the user has scanned. */
  stationCode?: string
  /** Whether pieces are reported even if work is only paid by the hour, as in arvelin. */
  alwaysCounts?: boolean
}

/** State of the form for a report on one step of an order. */
export function useReportForm(
  process: WorkOrderProcess,
  basics: ReportBasics,
  { stationCode, alwaysCounts }: ReportOptions = {},
) {
  const form = reactive(newReport(process))
  form.station = process.stationList?.find(station => isSameId(station.stationCode, stationCode)) ?? form.station
  /** Prices that the user has changed. */
  const typedPrices = reactive<WageInfo>({})
  /** Times that the page has set. They do not count as user input. */
  let defaultTimes = { start: form.start, end: form.end }
  function setTimes(times = lastShift()) {
    defaultTimes = times
    Object.assign(form, times)
  }
  /** Fields that count as user input. The selected unit does not, so a form whose fields were emptied again is untouched. */
  const touch = trackChanges(() => {
    const { station, reporter, good, bad, defects, start, end, selectedMode } = form
    const isDefault = start === defaultTimes.start && end === defaultTimes.end
    return { station, reporter, good, bad, defects, times: isDefault ? [] : [start, end], selectedMode, typedPrices }
  })
  // The main unit is the default.
  watch(
    () => basics.units.data,
    () => (form.unit ??= basics.mainUnit()),
    { immediate: true },
  )

  /** Prices of the service for this step, reporter and station. */
  const prices = useReply<WageInfo>((): Promise<WageInfo | null> => {
    const { orderCode, processCode } = process
    const priceQuery = {
      orderCode,
      processCode,
      repWorkAccount: form.reporter.account,
      stationCode: form.station?.stationCode ?? '',
    }
    return basics.unlessRefused(workOrders.getPrices(priceQuery), prices.data)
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
      // The prices of the previous reporter or station must not show while the new ones are loaded.
      prices.reset()
      void prices.ask()
    },
    { immediate: true, flush: 'sync' },
  )
  /** Whether `renewTimes` is moving both times. The hours between them do not change, and stay visible while they are reloaded. */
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

  /** Whether the user has changed the price of a piece. The work is then paid by the piece, even with a price of 0. */
  const isPieceTyped = () => 'piece' in typedPrices && !decimal(typedPrices.piece).eq(decimal(prices.data.piece))
  const mode = computed(() => {
    const selectedMode = form.selectedMode || (isPieceTyped() ? 'piece' : '')
    return wageMode(basics.settings.data, selectedMode, currentPrices.value)
  })
  /** The loaded prices. They are not needed if the user has changed the price of a piece. */
  const neededPrices = replyIfNeeded(() => !!mode.value && !(mode.value === 'piece' && isPieceTyped()), prices)
  const wageData = computed(() => ({ mode: mode.value, prices: currentPrices.value, hours: hours.data.diff ?? 0 }))
  /** The wage as text. Empty while the prices or the paid hours are unknown. */
  const wageText = computed(() => {
    const isKnown = neededPrices.state === 'answered' && (mode.value !== 'time' || hours.state === 'answered')
    const wage = wageOf(mode.value, currentPrices.value, toMainUnit(form.good), wageData.value.hours)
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
    /** Data that a submission has to wait for. */
    needs: [basics.settings, basics.units, neededPrices, replyIfNeeded(() => mode.value === 'time', hours)],

    /** Updates the open quantity, since there may be new reports since the order was opened. */
    renewProcess({ toDoNumber, availableNumber }: WorkOrderProcess) {
      Object.assign(form.process, { toDoNumber, availableNumber })
    },
    /** Moves the times so that they end now, unless something was entered. */
    renewTimes() {
      const now = lastShift()
      if (touch.isTouched() || now.end === form.end) return
      isMovingOn = true
      setTimes(now)
      isMovingOn = false
      void hours.reload()
    },
    /** A quantity in the selected unit, as its field shows it. */
    quantityOf: (side: Side) => countedIn(form[side], form.unit),
    setQuantity(side: Side, value: Quantity) {
      form[side] = validatenull(value) ? { value: '' } : { value, unit: form.unit }
    },
    chooseUnit(unit: ReportUnit) {
      form.unit = unit
    },
    /** Selects a station, or clears the selection if the station is already selected. */
    chooseStation(station: ProcessStation) {
      form.station = isSameId(form.station?.stationCode, station.stationCode) ? undefined : station
    },
    chooseReporter(user: ReportingUser = ownName()) {
      form.reporter = { realName: user.realName, account: user.account }
    },
    choosePay(kind: WageMode) {
      form.selectedMode = kind
    },
    resetQuantities() {
      Object.assign(form, { good: { value: '' }, bad: { value: '' }, defects: [] })
    },
    resetTimes: () => setTimes(),
    resetWage() {
      dropPrices()
      form.selectedMode = ''
      void prices.reload()
    },

    fault: () => firstFailure(reportRules, { form, settings: basics.settings.data, mode: mode.value }),
    body: () => buildWorkOrderReport(form, wageData.value),
  }
}
export type WorkOrderForm = ReturnType<typeof useReportForm>
