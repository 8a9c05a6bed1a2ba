import { materials } from '../warehouse/materials'
import type { Machine } from './machines'

export interface Mould {
  id: string
  moldNo: string
  moldCode: string
  moldName: string
  /** The product that is made with it. */
  materialNo: string
  /** How many pieces a shot makes. */
  cavities: number
  /** On which it is mounted, where people mount moulds on machines and not for a task. */
  machine?: Machine
}

/** The moulds of the factory: the first eight for the product of one order, the others for that of the next. */
export const createMoulds = (machines: Machine[]): Mould[] =>
  Array.from({ length: 12 }, (_, at) => ({
    id: `${at + 1}`,
    moldNo: `MJ-${String(at + 1).padStart(3, '0')}`,
    moldCode: `MC${at % 4}`,
    moldName: ['下料模', '定位夹具', '压铸模', '校直模'][at % 4],
    materialNo: materials[at < 8 ? 7 : 8].materialNo,
    cavities: at % 2 ? 4 : 2,
    machine: at === 7 ? machines[0] : undefined,
  }))
