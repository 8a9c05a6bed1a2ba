import type { Ids } from '../ids'
import { round } from '../warehouse/quantities'

/** Pay for a step, per piece and per hour. Null if there is no such rate. */
export interface Prices {
  piece: number | null
  time: number | null
}

export interface Station {
  stationId: string
  stationCode: string
  stationName: string
}

/** A process step of a product. */
export interface Step extends Prices {
  id: string
  processCode: string
  processName: string
  stations: Station[]
  /** Whether the step can only process pieces that the previous one has reported. */
  isSequential: boolean
}

interface StepKind extends Prices {
  processCode: string
  processName: string
  /** Names by code. The label of a station reads "S01&冲压一号位". */
  stations: Record<string, string>
}

const stepKinds: StepKind[] = [
  { processCode: 'G10', processName: '冲压', piece: 0.35, time: null, stations: { S01: '冲压一号位', S02: '冲压二号位' } },
  { processCode: 'G20', processName: '焊接', piece: 1.2, time: 32, stations: { S03: '焊接一号位', S04: '焊接二号位' } },
  { processCode: 'G30', processName: '喷涂', piece: null, time: 28.5, stations: { S05: '喷涂房' } },
  { processCode: 'G40', processName: '包装', piece: 0.015, time: 24, stations: { S06: '包装台' } },
]

/** Process steps of a product. `isSequential`: a step can only begin after the previous one has reported good pieces. */
interface Route {
  materialNo: string
  steps: string[]
  isSequential?: true
}

const routes: Route[] = [
  { materialNo: 'M-3002', steps: ['G10', 'G20', 'G30', 'G40'], isSequential: true },
  { materialNo: 'M-2004', steps: ['G20', 'G40'] },
  { materialNo: 'M-3001', steps: ['G20', 'G30', 'G40'], isSequential: true },
  { materialNo: 'M-2001', steps: ['G10', 'G40'] },
]
export const madeProducts = routes.map(({ materialNo }) => materialNo)

/** Creates the process steps of a product for one order. */
export function newSteps({ newId }: Ids, product: string): Step[] {
  const { steps, isSequential } = routes.find(({ materialNo }) => materialNo === product) ?? routes.at(-1)!
  return steps.map((code, at) => {
    const { stations, ...kind } = stepKinds.find(({ processCode }) => processCode === code)!
    return {
      ...kind,
      id: newId('orderProcess'),
      stations: Object.entries(stations).map(([stationCode, stationName]) => ({
        stationId: newId('orderStation'),
        stationCode,
        stationName,
      })),
      isSequential: !!isSequential && at > 0,
    }
  })
}

/** Workers who are paid more than others, with the factor on their rates. */
const wageFactors: Record<string, number> = { hanxue: 1.1, xujing: 1.2 }

export function pricesFor({ piece, time }: Prices, account: string): Prices {
  const adjustRate = (price: number | null) => price && round(price * (wageFactors[account] ?? 1))
  return { piece: adjustRate(piece), time: adjustRate(time) }
}
