import type { Ids } from '../ids'

export interface Station {
  id: string
  stationCode: string
  stationName: string
}

/** What the leader has confirmed of a step at one time. */
export interface Confirmed {
  good: number
  bad: number
  pictures: string[]
}

/** A step of an order. */
export interface Step {
  id: string
  code: string
  name: string
  /** The same for all orders. */
  processId: string
  /** What is paid for a piece. */
  price: number
  stations: Station[]
  confirmed: Confirmed[]
  /** Where the leader of the step before wants it to be done. */
  assigned: { station: Station; count: number }[]
}

export interface Order {
  id: string
  orderCode: string
  /** 1 and 15 not released, 2 in production, 3 finished, 11 offline. */
  status: number
  materialNo: string
  wanted: number
  lineCode: string
  /** A step can only begin once somebody has reported on the one before. */
  inTurn: boolean
  steps: Step[]
}

export const inProduction = 2
export const finished = 3

/** A label reads "GW01&总装一号位&C01&装配车间&L11". */
const stationNames: Record<string, string> = {
  GW01: '总装一号位',
  GW02: '总装二号位',
  GW03: '接线台',
  GW04: '调试台',
  GW11: '装配台',
  GW12: '包装台',
  GW21: '数控车床位',
  GW22: '车铣复合位',
  GW23: '去毛刺工位',
}

/** The steps of each line, and the stations where they are done: at some of them more than one. */
const lineSteps: Record<string, [code: string, name: string, price: number, ...stations: string[]][]> = {
  L11: [
    ['BG10', '总装', 2.4, 'GW01', 'GW02'],
    ['BG20', '接线', 1.8, 'GW01', 'GW03'],
    ['BG30', '调试', 3, 'GW04'],
  ],
  L12: [
    ['BG40', '装配', 1.2, 'GW11'],
    ['BG50', '包装', 0.35, 'GW12'],
  ],
  L21: [
    ['BG60', '车削', 0.8, 'GW21', 'GW22'],
    ['BG70', '去毛刺', 0.15, 'GW23'],
  ],
}

/** Some customers number their orders in their own way. */
const firstOrders: [orderCode: string, status: number, materialNo: string, wanted: number, lineCode: string, inTurn?: true][] = [
  ['BG2612001', inProduction, 'M-3001', 60, 'L11'],
  ['BG2612002', inProduction, 'M-2004', 240, 'L11'],
  ['BG2612003', inProduction, 'M-3002', 150, 'L12'],
  ['BG2612004', inProduction, 'M-2002', 800, 'L21', true],
  ['BG2612005', inProduction, 'M-1002', 320, 'L21', true],
  ['KH-26/07#A&B', inProduction, 'M-2004', 90, 'L11'],
  ['BG2612006', 1, 'M-3001', 40, 'L11'],
  ['BG2612007', 15, 'M-3002', 100, 'L12'],
  ['BG2612008', 11, 'M-2004', 120, 'L11'],
  ['BG2612009', finished, 'M-2001', 3600, 'L21'],
]

export function createOrders({ newId, keyOf }: Ids): Order[] {
  const stationOf = (code: string): Station => ({
    id: keyOf('reportStation', code),
    stationCode: code,
    stationName: stationNames[code],
  })
  return firstOrders.map(([orderCode, status, materialNo, wanted, lineCode, inTurn = false]) => ({
    id: newId('reportedOrder'),
    orderCode,
    status,
    materialNo,
    wanted,
    lineCode,
    inTurn,
    steps: lineSteps[lineCode].map(([code, name, price, ...stations]) => ({
      id: newId('workOrderProcess'),
      code,
      name,
      processId: keyOf('reportedProcess', code),
      price,
      stations: stations.map(stationOf),
      confirmed: [],
      assigned: [],
    })),
  }))
}
