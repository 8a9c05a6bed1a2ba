import type { Trade } from '../../factory'
import { workshops } from '../../production/machines'
import { processes } from '../../production/processes'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { inputsIn, madeOf, outputsIn, processesOf, type Input, type Output } from './output'
import { auxiliaryOf, ratesOf, recoveryOf, weighed } from './rates'
import { workshopList } from './workplaces'

interface Page {
  pageNo: number
  pageSize: number
}
interface Period {
  reportTimeYear: string
  reportTimeMonth: string
  reportTimeDay?: string
}
interface RecoveryQuestion extends Page {
  feedCreateMonth: string
  workShopCode: string
  processCode: string
  deviceCode?: string
}

const periodOf = ({ reportTimeYear, reportTimeMonth, reportTimeDay }: Period) =>
  [reportTimeYear, reportTimeMonth, reportTimeDay].flatMap(part => (part ? [part.padStart(2, '0')] : [])).join('-')

const recordsOf = <Row>(rows: Row[], page: Page) => {
  const { list, total } = pageOf(rows, page)
  return { records: list, total }
}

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
    mainQuantityTotal: madeOf([output]),
    secondQuantityTotal: auxiliaryOf([output]),
    secondQuantityNameTotal: auxiliaryUnitName,
  }
}

/** What was made, fed and given back. */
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

  /** What a process did in a period. */
  function workIn(period: string, workshopCode: string, processCode: string) {
    const isMeant = (work: Output | Input) => work.workshopCode === workshopCode && work.processCode === processCode
    return {
      outputs: outputsIn(factory, period).filter(isMeant),
      inputs: inputsIn(factory, period.slice(0, 7)).filter(isMeant),
    }
  }

  return {
    'me/kzrMeWorkOrderProduction/getWorkShop': () => workshopList,
    'me/kzrMeWorkOrderProduction/processList': ({ workshopCode }: { workshopCode?: string }) => processesOf(workshopCode),
    'me/kzrMeWorkOrderProduction/getWorkOrderProductionStatistics': (period: Period) => {
      const outputs = outputsIn(factory, periodOf(period))
      return workshops.flatMap(({ workshopCode, workshopName }) => {
        const processInfoList = processes.flatMap(process => {
          const made = outputs.filter(each => each.workshopCode === workshopCode && each.processCode === process.processCode)
          return made.length ? [{ ...process, mainQuantity: madeOf(made), secondQuantity: auxiliaryOf(made) }] : []
        })
        return processInfoList.length ? [{ workShopCode: workshopCode, workShopName: workshopName, processInfoList }] : []
      })
    },
    'me/kzrMeWorkOrderProduction/getWorkOrderProductionStatisticsDetail': ({
      workShopCode,
      processCode,
      ...asked
    }: Period & Page & { workShopCode: string; processCode: string }) =>
      recordsOf(workIn(periodOf(asked), workShopCode, processCode).outputs.map(reportView), asked),
    'me/kzrMeWorkOrderProduction/dayProcessAndProduct': ({
      workShopCode,
      reportTimeStart,
      ...page
    }: Page & { workShopCode: string; reportTimeStart: string }) => {
      const rows = processesOf(workShopCode).map(process => {
        const { outputs, inputs } = workIn(reportTimeStart.slice(0, 7), workShopCode, process.processCode)
        const steel = recoveryOf(weighed(inputs))
        return {
          ...process,
          id: `${workShopCode}-${process.processCode}`,
          workShopCode,
          inputNum: steel.feedingQuantity,
          inputUnit: '千克',
          inputSubNum: steel.subFeedingQuantity,
          inputSubUnit: '件',
          outputNum: madeOf(outputs),
          outputUnit: '件',
          outputSubNum: auxiliaryOf(outputs),
          outputSubUnit: '箱',
        }
      })
      return { data: recordsOf(rows, page) }
    },
    'me/kzrMeWorkOrderProduction/brokenLine': ({
      workShopCode,
      processCode,
      brokenLineQueryList,
    }: {
      workShopCode: string
      processCode: string
      brokenLineQueryList: { year: number; month: number[] }[]
    }) =>
      brokenLineQueryList.flatMap(({ year, month }) =>
        month.map(each => {
          const { outputs, inputs } = workIn(`${year}-${String(each).padStart(2, '0')}`, workShopCode, processCode)
          return { keyMark: `${year}-${each}月`, data: ratesOf(outputs, inputs) }
        }),
      ),
    'me/kzrMeWorkOrderProduction/queryWWGXTLList': ({
      feedCreateMonth,
      workShopCode,
      processCode,
      deviceCode,
      ...page
    }: RecoveryQuestion) => {
      const { outputs, inputs } = workIn(feedCreateMonth, workShopCode, processCode)
      const devices = factory.production.machines.filter(machine => !deviceCode || machine.deviceCode === deviceCode)
      const rows = devices.flatMap(device => {
        const given = inputs.filter(input => input.deviceCode === device.deviceCode)
        const rates = ratesOf(
          outputs.filter(output => output.deviceCode === device.deviceCode),
          given,
        )
        const shown = { ...device, zpRate: rates.goodRate, ccRate: rates.cclRate }
        if (!deviceCode) return [{ ...shown, ...recoveryOf(given) }]
        return [...new Set(given.map(({ materialNo }) => materialNo))].map(materialNo => {
          const { modelName, modelSpec } = materialOf(materialNo)!
          const ofIt = given.filter(input => input.materialNo === materialNo)
          return { ...shown, matName: modelName, productSpec: modelSpec, ...recoveryOf(ofIt) }
        })
      })
      return pageOf(rows, page)
    },
  }
}
