import type { Ids } from '../ids'

export interface Station {
  id: string
  stationCode: string
  stationName: string
}

/** One confirmation of a step by the leader. */
export interface Confirmation {
  good: number
  bad: number
  pictures: string[]
}

/** A step of an order. */
export interface Step {
  id: string
  code: string
  name: string
  /** Id of the process, which is shared by all orders. */
  processId: string
  /** Pay per piece. */
  price: number
  stations: Station[]
  confirmations: Confirmation[]
  /** Stations to which the leader of the previous step has assigned pieces. */
  assignments: { station: Station; count: number }[]
}

export interface Order {
  id: string
  orderCode: string
  /** 1 and 15 not released, 2 in production, 3 finished, 11 offline. */
  status: number
  materialNo: string
  quantity: number
  lineCode: string
  /** Whether a step can only begin after a report on the previous one. */
  isSequential: boolean
  steps: Step[]
}

export const inProduction = 2
export const finished = 3

/** Names by code. The label of a station reads "GW01&总装一号位&C01&装配车间&L11". */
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

/** Process steps of each line with their stations. */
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

/** Orders. Some customers use order numbers of their own, with special characters. */
const firstOrders: [
  orderCode: string,
  status: number,
  materialNo: string,
  quantity: number,
  lineCode: string,
  isSequential?: true,
][] = [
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
  return firstOrders.map(([orderCode, status, materialNo, quantity, lineCode, isSequential = false]) => ({
    id: newId('reportedOrder'),
    orderCode,
    status,
    materialNo,
    quantity,
    lineCode,
    isSequential,
    steps: lineSteps[lineCode].map(([code, name, price, ...stations]) => ({
      id: newId('workOrderProcess'),
      code,
      name,
      processId: keyOf('reportedProcess', code),
      price,
      stations: stations.map(stationOf),
      confirmations: [],
      assignments: [],
    })),
  }))
}
