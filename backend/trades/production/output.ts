import dayjs from 'dayjs'
import type { Factory } from '../../factory'
import { machinesFor } from '../../production/machines'
import { processes } from '../../production/processes'
import type { Reported } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'

/** Where something was done. */
interface Work {
  workshopCode: string
  processCode: string
  deviceCode: string
}

interface OutputClass {
  itemType: string
  quantity: number
  auxiliary: number
}

/** What was made at one time. */
export interface Output extends Work {
  materialNo: string
  time: string
  classes: OutputClass[]
}

/** Material that went into the work, and how much of it came back. */
export interface Input extends Work {
  materialNo: string
  quantity: number
  auxiliary: number
  back: number
  backAuxiliary: number
}

const steel = materialOf('M-1001')!
/** In kilograms. */
export const steelInPiece = 0.5

/** The last steps are also done where the products are put together. */
export const processesOf = (workshopCode?: string) => (workshopCode === 'C01' ? processes.slice(4) : processes)

function deviceFor({ production: { machines } }: Factory, processCode: string, turn = 0) {
  const able = machinesFor(machines, processCode)
  return able[turn % able.length].deviceCode
}

const workOf = (factory: Factory, { workshopCode, process: { processCode }, machine }: ProductionTask): Work => ({
  workshopCode,
  processCode,
  deviceCode: machine?.deviceCode ?? deviceFor(factory, processCode),
})

/** Before today nobody has reported anything: each day has figures of its own, which are always the same. */
const madeOn = (factory: Factory, day: string): Output[] =>
  ['C02', 'C01'].flatMap(workshopCode =>
    processesOf(workshopCode).map(({ processCode }, at) => {
      const seed = Number(day.replace(/-/g, ''))
      const classOf = (itemType: string, quantity: number) => ({ itemType, quantity, auxiliary: round(quantity * 0.1) })
      const classes = [classOf('良品', 80 + ((seed * 7 + at * 13) % 40)), classOf('不良', 1 + ((seed + at) % 5))]
      const deviceCode = deviceFor(factory, processCode, seed)
      return { workshopCode, processCode, deviceCode, materialNo: 'M-3002', time: `${day} 17:30:00`, classes }
    }),
  )

/** The days of a month that are over, or the day itself; the latest first. */
function daysBefore(period: string) {
  const days = period.length > 7 ? 1 : dayjs(period).daysInMonth()
  return Array.from({ length: days }, (_, at) =>
    dayjs(period)
      .add(days - 1 - at, 'day')
      .format('YYYY-MM-DD'),
  ).filter(day => day < dayjs().format('YYYY-MM-DD'))
}

const madeBefore = (factory: Factory, period: string) => daysBefore(period).flatMap(day => madeOn(factory, day))

/** What was inspected in full counts as it was found. */
function classesOf({ line, quantity, check }: Reported): OutputClass[] {
  const auxiliary = Number(line.secondQuantity) || 0
  if (!check?.parts) return [{ itemType: line.itemType || '待检', quantity, auxiliary }]
  return check.parts.map(({ qualityType, stockInNum }) => ({
    itemType: qualityType,
    quantity: Number(stockInNum),
    auxiliary: round((auxiliary * Number(stockInNum)) / quantity),
  }))
}

/** What was made on a day or in a month, such as "2024-05". */
export function outputsIn(factory: Factory, period: string): Output[] {
  const reported = new Map<string, Output>()
  for (const report of factory.production.reports.all) {
    const { recordId, task, line, time } = report
    if (!time.startsWith(period)) continue
    const key = `${recordId} ${line.productCode}`
    const output = reported.get(key) ?? { ...workOf(factory, task), materialNo: line.productCode, time, classes: [] }
    output.classes.push(...classesOf(report))
    reported.set(key, output)
  }
  return [...reported.values(), ...madeBefore(factory, period)]
}

export const classesIn = (outputs: Output[]) => outputs.flatMap(({ classes }) => classes)
export const madeOf = (outputs: Output[]) => sumOf(classesIn(outputs), ({ quantity }) => quantity)

/** What was fed in a month. */
export function inputsIn(factory: Factory, month: string): Input[] {
  const before = madeBefore(factory, month).map(output => {
    const waste = 1.02 + ((Number(month.slice(5)) + Number(output.processCode[1])) % 6) / 100
    const quantity = Math.round(madeOf([output]) * steelInPiece * waste)
    const back = Math.round(quantity / 40)
    const [auxiliary, backAuxiliary] = [quantity, back].map(each => round(each * steel.coefficient))
    return { ...output, materialNo: steel.materialNo, quantity, auxiliary, back, backAuxiliary }
  })
  if (month !== dayjs().format('YYYY-MM')) return before
  const { tasks, feeding } = factory.production
  const fed = tasks.all.flatMap(task =>
    task.fed.map(({ materialNo, quantity, auxiliaryQuantity: auxiliary }) => ({
      ...workOf(factory, task),
      materialNo,
      quantity,
      auxiliary,
      back: 0,
      backAuxiliary: 0,
    })),
  )
  // What came back had been fed before.
  const returned = feeding.returned.map(({ taskCode, materialNo, quantity, auxiliaryQuantity: auxiliary }) => ({
    ...workOf(factory, tasks.byCode(taskCode)!),
    materialNo,
    quantity,
    auxiliary,
    back: quantity,
    backAuxiliary: auxiliary,
  }))
  return [...fed, ...returned, ...before]
}
