import { materials } from '../warehouse/materials'
import type { PlaceCodes } from '../warehouse/places'
import type { Machine } from './machines'

/** What moulds are made of, and which types there are of each. */
export const mouldMaterials = [
  {
    code: 'GANG',
    name: '模具钢',
    types: [
      { code: 'CY', name: '冲压模' },
      { code: 'YZ', name: '压铸模' },
    ],
  },
  { code: 'LV', name: '铝合金', types: [{ code: 'JJ', name: '工装夹具' }] },
  { code: 'QT', name: '其他材质', types: [] },
]

export const mouldKinds = [
  { moldCode: 'MC0', moldName: '下料模', moldSpec: 'XL-400×250', type: 'CY' },
  { moldCode: 'MC1', moldName: '定位夹具', moldSpec: 'DW-120', type: 'JJ' },
  { moldCode: 'MC2', moldName: '压铸模', moldSpec: 'YZ-350T 一模两腔', type: 'YZ' },
  { moldCode: 'MC3', moldName: '校直模', moldSpec: 'JZ-2400', type: 'CY' },
]
export type MouldKind = (typeof mouldKinds)[number]

/** Lies in the store, is out for work, is repaired, has no place yet, is worn out. */
export type MouldState = 'stored' | 'out' | 'repaired' | 'new' | 'scrapped'

export interface Mould extends MouldKind {
  id: string
  /** The SN number of this one piece. */
  moldNo: string
  /** The product that is made with it. */
  materialNo: string
  /** How many pieces a shot makes. */
  cavities: number
  /** On which it is mounted, where people mount moulds on machines and not for a task. */
  machine?: Machine
  state: MouldState
  /** Where it lies, or where it was taken from. */
  place?: PlaceCodes
  /** The work order for which it is out. */
  outFor?: string
}

/** Nobody works with one that is repaired or worn out. */
export const isUsable = ({ state }: Mould) => state !== 'repaired' && state !== 'scrapped'

const placeAt = (at: number): PlaceCodes => ({
  factoryCode: 'F1',
  warehouseCode: 'W101',
  shelfAreaCode: at % 2 ? 'W101-B' : 'W101-A',
  shelfCode: `W101-${at % 2 ? 'B' : 'A'}-0${(at % 3) + 1}`,
})

/** The next mould of a kind, which has no place yet. */
export const newMould = (kind: MouldKind, at: number): Mould => ({
  ...kind,
  id: `${at + 1}`,
  moldNo: `MJ-${String(at + 1).padStart(3, '0')}`,
  materialNo: materials[at < 8 ? 7 : at < 12 ? 8 : 9].materialNo,
  cavities: at % 2 ? 4 : 2,
  state: 'new',
})

/** The moulds of the factory: the first eight for the product of one order, the next four for that of another. */
export const createMoulds = (machines: Machine[]): Mould[] =>
  Array.from({ length: 26 }, (_, at): Mould => {
    const mould = newMould(mouldKinds[at % 4], at)
    if (at === 7) return { ...mould, state: 'out', place: placeAt(at), outFor: 'SC2601', machine: machines[0] }
    return at < 24 ? { ...mould, state: 'stored', place: placeAt(at) } : mould
  })
