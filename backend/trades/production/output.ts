import dayjs from 'dayjs'
import type { Factory } from '../../factory'
import { machinesFor } from '../../production/machines'
import { processes } from '../../production/processes'
import type { ReportedBatch } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'

/** Workshop, process and machine of an output or input. */
interface WorkPlace {
  workshopCode: string
  processCode: string
  deviceCode: string
}

interface OutputClass {
  itemType: string
  quantity: number
  auxiliary: number
}

/** Products that were reported at one time. */
export interface Output extends WorkPlace {
  materialNo: string
  time: string
  classes: OutputClass[]
}

/** Material that was fed, and how much of it was returned. */
export interface Input extends WorkPlace {
  materialNo: string
  quantity: number
  auxiliary: number
  returnedQuantity: number
  returnedAuxiliary: number
}

const steel = materialOf('M-1001')!
/** Kilograms of steel in one piece. */
export const steelPerPiece = 0.5

/** Processes of a workshop. The assembly workshop (C01) only does the last two. */
export const processesOf = (workshopCode?: string) => (workshopCode === 'C01' ? processes.slice(4) : processes)

function deviceFor({ production: { machines } }: Factory, processCode: string, index = 0) {
  const machinesOfProcess = machinesFor(machines, processCode)
  return machinesOfProcess[index % machinesOfProcess.length].deviceCode
}

const workPlaceOf = (factory: Factory, { workshopCode, process: { processCode }, machine }: ProductionTask): WorkPlace => ({
  workshopCode,
  processCode,
  deviceCode: machine?.deviceCode ?? deviceFor(factory, processCode),
})

/** Output of an earlier day. It is computed from the date, so that it stays the same for each day. */
const outputsOn = (factory: Factory, day: string): Output[] =>
  ['C02', 'C01'].flatMap(workshopCode =>
    processesOf(workshopCode).map(({ processCode }, at) => {
      const seed = Number(day.replace(/-/g, ''))
      const classOf = (itemType: string, quantity: number) => ({ itemType, quantity, auxiliary: round(quantity * 0.1) })
      const classes = [classOf('良品', 80 + ((seed * 7 + at * 13) % 40)), classOf('不良', 1 + ((seed + at) % 5))]
      const deviceCode = deviceFor(factory, processCode, seed)
      return { workshopCode, processCode, deviceCode, materialNo: 'M-3002', time: `${day} 17:30:00`, classes }
    }),
  )

/** Past days of a period, latest first. The period is a month or a day. */
function daysBefore(period: string) {
  const days = period.length > 7 ? 1 : dayjs(period).daysInMonth()
  return Array.from({ length: days }, (_, at) =>
    dayjs(period)
      .add(days - 1 - at, 'day')
      .format('YYYY-MM-DD'),
  ).filter(day => day < dayjs().format('YYYY-MM-DD'))
}

const earlierOutputs = (factory: Factory, period: string) => daysBefore(period).flatMap(day => outputsOn(factory, day))

/** Quantities of a reported batch by quality class. After a full inspection, its results are used. */
function classesOf({ line, quantity, check }: ReportedBatch): OutputClass[] {
  const auxiliary = Number(line.secondQuantity) || 0
  if (!check?.parts) return [{ itemType: line.itemType || '待检', quantity, auxiliary }]
  return check.parts.map(({ qualityType, stockInNum }) => ({
    itemType: qualityType,
    quantity: Number(stockInNum),
    auxiliary: round((auxiliary * Number(stockInNum)) / quantity),
  }))
}

/** Output of a month, such as "2024-05", or of a day. */
export function outputsIn(factory: Factory, period: string): Output[] {
  const outputs = new Map<string, Output>()
  for (const report of factory.production.reports.all) {
    const { recordId, task, line, time } = report
    if (!time.startsWith(period)) continue
    const key = `${recordId} ${line.productCode}`
    const output = outputs.get(key) ?? { ...workPlaceOf(factory, task), materialNo: line.productCode, time, classes: [] }
    output.classes.push(...classesOf(report))
    outputs.set(key, output)
  }
  return [...outputs.values(), ...earlierOutputs(factory, period)]
}

export const classesIn = (outputs: Output[]) => outputs.flatMap(({ classes }) => classes)
export const totalQuantity = (outputs: Output[]) => sumOf(classesIn(outputs), ({ quantity }) => quantity)

/** Material that was fed in a month. */
export function inputsIn(factory: Factory, month: string): Input[] {
  const earlierInputs = earlierOutputs(factory, month).map(output => {
    const waste = 1.02 + ((Number(month.slice(5)) + Number(output.processCode[1])) % 6) / 100
    const quantity = Math.round(totalQuantity([output]) * steelPerPiece * waste)
    const returnedQuantity = Math.round(quantity / 40)
    const [auxiliary, returnedAuxiliary] = [quantity, returnedQuantity].map(amount => round(amount * steel.coefficient))
    return {
      ...output,
      materialNo: steel.materialNo,
      quantity,
      auxiliary,
      returnedQuantity,
      returnedAuxiliary,
    }
  })
  if (month !== dayjs().format('YYYY-MM')) return earlierInputs
  const { tasks, feeding } = factory.production
  const fedInputs = tasks.all.flatMap(task =>
    task.fedBatches.map(({ materialNo, quantity, auxiliaryQuantity: auxiliary }) => ({
      ...workPlaceOf(factory, task),
      materialNo,
      quantity,
      auxiliary,
      returnedQuantity: 0,
      returnedAuxiliary: 0,
    })),
  )
  // Returned material also counts as fed.
  const returnedInputs = feeding.returnedBatches.map(({ taskCode, materialNo, quantity, auxiliaryQuantity: auxiliary }) => ({
    ...workPlaceOf(factory, tasks.byCode(taskCode)!),
    materialNo,
    quantity,
    auxiliary,
    returnedQuantity: quantity,
    returnedAuxiliary: auxiliary,
  }))
  return [...fedInputs, ...returnedInputs, ...earlierInputs]
}
