import type { Ids } from '../ids'
import { round } from '../warehouse/quantities'

/** What is paid for a step, by the piece and by the hour. */
export interface Prices {
  piece: number | null
  time: number | null
}

export interface Station {
  stationId: string
  stationCode: string
  stationName: string
}

/** A step of the work on a product. */
export interface Step extends Prices {
  id: string
  processCode: string
  processName: string
  stations: Station[]
  /** It takes only what came from the step before. */
  follows: boolean
}

interface StepKind extends Prices {
  processCode: string
  processName: string
  /** A label reads "S01&冲压一号位". */
  stations: Record<string, string>
}

const stepKinds: StepKind[] = [
  { processCode: 'G10', processName: '冲压', piece: 0.35, time: null, stations: { S01: '冲压一号位', S02: '冲压二号位' } },
  { processCode: 'G20', processName: '焊接', piece: 1.2, time: 32, stations: { S03: '焊接一号位', S04: '焊接二号位' } },
  { processCode: 'G30', processName: '喷涂', piece: null, time: 28.5, stations: { S05: '喷涂房' } },
  { processCode: 'G40', processName: '包装', piece: 0.015, time: 24, stations: { S06: '包装台' } },
]

/** How a product is made. `inTurn`: a step can only begin once something has come from the one before. */
interface Route {
  materialNo: string
  steps: string[]
  inTurn?: true
}

const routes: Route[] = [
  { materialNo: 'M-3002', steps: ['G10', 'G20', 'G30', 'G40'], inTurn: true },
  { materialNo: 'M-2004', steps: ['G20', 'G40'] },
  { materialNo: 'M-3001', steps: ['G20', 'G30', 'G40'], inTurn: true },
  { materialNo: 'M-2001', steps: ['G10', 'G40'] },
]
export const madeProducts = routes.map(({ materialNo }) => materialNo)

/** The steps of the work on a product, for one order. */
export function newSteps({ newId }: Ids, product: string): Step[] {
  const { steps, inTurn } = routes.find(({ materialNo }) => materialNo === product) ?? routes.at(-1)!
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
      follows: !!inTurn && at > 0,
    }
  })
}

/** Some are paid more than others. */
const raises: Record<string, number> = { hanxue: 1.1, xujing: 1.2 }

export function pricesFor({ piece, time }: Prices, account: string): Prices {
  const raised = (price: number | null) => price && round(price * (raises[account] ?? 1))
  return { piece: raised(piece), time: raised(time) }
}
