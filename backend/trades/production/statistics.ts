/*
 * Computes production statistics by workshop, process, machine and month. Most figures start in
 * `workIn`, which picks the outputs and fed inputs of one process, and go on to the helpers for
 * totals, rates and recovery. Periods are text prefixes such as '2026-03' or '2026-03-05', so the
 * same functions serve months and days. The results are calculated on each request and nothing is
 * stored.
 */
import type { Trade } from '../../factory'
import { workshops } from '../../production/machines'
import { processes } from '../../production/processes'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { inputsIn, totalQuantity, outputsIn, processesOf, type Input, type Output } from './output'
import { auxiliaryOf, ratesOf, recoveryOf, weighedInputs } from './rates'
import { workshopList } from './workplaces'

interface Page {
  pageNo: number
  pageSize: number
}
interface Period {
  reportTimeYear: string
  reportTimeMonth: string
  /**
   * Without a day, the period covers the whole month.
   */
  reportTimeDay?: string
}
interface RecoveryQuery extends Page {
  feedCreateMonth: string
  workShopCode: string
  processCode: string
  deviceCode?: string
}

/**
 * Pads and joins the parts that are present: year '2026' and month '3' give '2026-03', and day '5'
 * makes it '2026-03-05'. The padding matters because `workIn` cuts the month off at a fixed
 * length.
 */
const periodOf = ({ reportTimeYear, reportTimeMonth, reportTimeDay }: Period) =>
  [reportTimeYear, reportTimeMonth, reportTimeDay].flatMap(part => (part ? [part.padStart(2, '0')] : [])).join('-')

/**
 * Same paging as elsewhere, with the rows under `records` instead of `list`.
 */
const recordsOf = <Row>(rows: Row[], page: Page) => {
  const { list, total } = pageOf(rows, page)
  return { records: list, total }
}

/**
 * One reported output with its quantities per item type. The units come from the material, so the
 * classes share them.
 */
function reportView(output: Output) {
  const { modelName, modelSpec, unitName, auxiliaryUnitName } = materialOf(output.materialNo)!
  return {
    matName: modelName,
    productSpec: modelSpec,
    reportTime: output.time,
    matDataInfoList: output.classes.map(({ itemType, quantity, auxiliary }) => ({
      itemType,
      mainQuantity: quantity,
      mainQuantityName: unitName,
      secondQuantity: auxiliary,
      secondQuantityName: auxiliaryUnitName,
    })),
    mainQuantityTotal: totalQuantity([output]),
    secondQuantityTotal: auxiliaryOf([output]),
    secondQuantityNameTotal: auxiliaryUnitName,
  }
}

/** Statistics of output, fed material and returned material. */
export const productionStatistics: Trade = factory => {
  factory.links.push({
    module: 'me',
    name: '生产管理',
    links: [
      ['工序统计', 'reportProcess/index', 'quondel', 'bremoth'],
      ['成材率统计', 'reportYieldOut/index', 'quondel', 'bremoth'],
      ['发出回收统计', 'outrecoveryReport/index', 'quondel', 'bremoth'],
    ],
  })

  /** Output of a process in a period, and its material in that month. */
  function workIn(period: string, workshopCode: string, processCode: string) {
    // Outputs and inputs both carry workshop and process, so one test serves the two lists.
    const isMatching = (work: Output | Input) => work.workshopCode === workshopCode && work.processCode === processCode
    // Inputs are taken for the month even if the period is a day: '2026-03-05' is cut to
    // '2026-03'. Rates for a single day would therefore set its output against a month of
    // material.
    return {
      outputs: outputsIn(factory, period).filter(isMatching),
      inputs: inputsIn(factory, period.slice(0, 7)).filter(isMatching),
    }
  }

  return {
    'me/kzrMeWorkOrderProduction/getWorkShop': () => workshopList,
    'me/kzrMeWorkOrderProduction/processList': ({ workshopCode }: { workshopCode?: string }) => processesOf(workshopCode),
    'me/kzrMeWorkOrderProduction/getWorkOrderProductionStatistics': (period: Period) => {
      // Fetched once and then split by workshop and process below.
      const outputs = outputsIn(factory, periodOf(period))
      return workshops.flatMap(({ workshopCode, workshopName }) => {
        const processInfoList = processes.flatMap(process => {
          const processOutputs = outputs.filter(
            output => output.workshopCode === workshopCode && output.processCode === process.processCode,
          )
          // An empty array makes `flatMap` skip the process. Workshops left without processes are
          // skipped in the same way.
          return processOutputs.length
            ? [{ ...process, mainQuantity: totalQuantity(processOutputs), secondQuantity: auxiliaryOf(processOutputs) }]
            : []
        })
        return processInfoList.length ? [{ workShopCode: workshopCode, workShopName: workshopName, processInfoList }] : []
      })
    },
    'me/kzrMeWorkOrderProduction/getWorkOrderProductionStatisticsDetail': ({
      workShopCode,
      processCode,
      ...query
    }: Period & Page & { workShopCode: string; processCode: string }) =>
      recordsOf(workIn(periodOf(query), workShopCode, processCode).outputs.map(reportView), query),
    'me/kzrMeWorkOrderProduction/dayProcessAndProduct': ({
      workShopCode,
      reportTimeStart,
      ...page
    }: Page & { workShopCode: string; reportTimeStart: string }) => {
      // Processes without any output keep their row here, unlike in the statistics above.
      const rows = processesOf(workShopCode).map(process => {
        // Only year and month of the start date count, so any day of a month gives the same rows.
        const { outputs, inputs } = workIn(reportTimeStart.slice(0, 7), workShopCode, process.processCode)
        // The input figures cover only what `weighedInputs` lets through, which is why their unit
        // can be fixed as kilograms.
        const steel = recoveryOf(weighedInputs(inputs))
        return {
          ...process,
          id: `${workShopCode}-${process.processCode}`,
          workShopCode,
          inputNum: steel.feedingQuantity,
          inputUnit: '千克',
          inputSubNum: steel.subFeedingQuantity,
          inputSubUnit: '件',
          outputNum: totalQuantity(outputs),
          outputUnit: '件',
          outputSubNum: auxiliaryOf(outputs),
          outputSubUnit: '箱',
        }
      })
      // The page is wrapped once more in `data`, unlike in the detail list.
      return { data: recordsOf(rows, page) }
    },
    'me/kzrMeWorkOrderProduction/brokenLine': ({
      workShopCode,
      processCode,
      brokenLineQueryList,
    }: {
      workShopCode: string
      processCode: string
      /**
       * Several years can be asked for at once, each with its own months.
       */
      brokenLineQueryList: { year: number; month: number[] }[]
    }) =>
      brokenLineQueryList.flatMap(({ year, month }) =>
        month.map(monthNumber => {
          // The month is padded for the search but not in the label: month 3 of 2026 searches
          // '2026-03' and is labelled '2026-3月'.
          const { outputs, inputs } = workIn(`${year}-${String(monthNumber).padStart(2, '0')}`, workShopCode, processCode)
          return { keyMark: `${year}-${monthNumber}月`, data: ratesOf(outputs, inputs) }
        }),
      ),
    'me/kzrMeWorkOrderProduction/queryWWGXTLList': ({
      feedCreateMonth,
      workShopCode,
      processCode,
      deviceCode,
      ...page
    }: RecoveryQuery) => {
      const { outputs, inputs } = workIn(feedCreateMonth, workShopCode, processCode)
      // Without a device code every machine is kept, and the result is an overview by machine.
      const devices = factory.production.machines.filter(machine => !deviceCode || machine.deviceCode === deviceCode)
      const rows = devices.flatMap(device => {
        const deviceInputs = inputs.filter(input => input.deviceCode === device.deviceCode)
        // The rates belong to the machine as a whole. In the view by material below, they repeat
        // on each of its rows.
        const rates = ratesOf(
          outputs.filter(output => output.deviceCode === device.deviceCode),
          deviceInputs,
        )
        const deviceFields = { ...device, zpRate: rates.goodRate, ccRate: rates.cclRate }
        // The overview has one row per machine, including machines that were fed nothing in the
        // month.
        if (!deviceCode) return [{ ...deviceFields, ...recoveryOf(deviceInputs) }]
        // With a device code, there is one row per distinct material in the order it was first
        // fed. A machine without inputs gives no rows.
        return [...new Set(deviceInputs.map(({ materialNo }) => materialNo))].map(materialNo => {
          const { modelName, modelSpec } = materialOf(materialNo)!
          // Recovery is narrowed to this material, while the rates above are not.
          const materialInputs = deviceInputs.filter(input => input.materialNo === materialNo)
          return { ...deviceFields, matName: modelName, productSpec: modelSpec, ...recoveryOf(materialInputs) }
        })
      })
      return pageOf(rows, page)
    },
  }
}
