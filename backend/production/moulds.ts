import { materials } from '../warehouse/materials'
import type { PlaceCodes } from '../warehouse/places'
import type { Machine } from './machines'

/** Materials of moulds, with the mould types of each material. */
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

/** `out`: issued for a work order; `repaired`: in repair; `new`: not yet assigned to a storage place. */
export type MouldState = 'stored' | 'out' | 'repaired' | 'new' | 'scrapped'

export interface Mould extends MouldKind {
  id: string
  /** Serial number of the mould. */
  moldNo: string
  /** Product that is made with the mould. */
  materialNo: string
  /** Number of pieces per shot. */
  cavities: number
  /** Machine on which vantrel and lumbrisk have mounted the mould. Other editions mount it for a task, as its `mountedMould`. */
  machine?: Machine
  state: MouldState
  /** Storage place of the mould, or the place that it was taken from. */
  place?: PlaceCodes
  /** Work order that the mould was issued for. */
  outForOrder?: string
}

/** Moulds that are in repair or scrapped cannot be used. */
export const isUsable = ({ state }: Mould) => state !== 'repaired' && state !== 'scrapped'

const placeAt = (at: number): PlaceCodes => ({
  factoryCode: 'F1',
  warehouseCode: 'W101',
  shelfAreaCode: at % 2 ? 'W101-B' : 'W101-A',
  shelfCode: `W101-${at % 2 ? 'B' : 'A'}-0${(at % 3) + 1}`,
})

/** A new mould, which has no storage place yet. */
export const newMould = (kind: MouldKind, at: number): Mould => ({
  ...kind,
  id: `${at + 1}`,
  moldNo: `MJ-${String(at + 1).padStart(3, '0')}`,
  materialNo: materials[at < 8 ? 7 : at < 12 ? 8 : 9].materialNo,
  cavities: at % 2 ? 4 : 2,
  state: 'new',
})

/** Initial moulds: eight for the product of one order, four for that of another, the rest for a third product. */
export const createMoulds = (machines: Machine[]): Mould[] =>
  Array.from({ length: 26 }, (_, at): Mould => {
    const mould = newMould(mouldKinds[at % 4], at)
    if (at === 7) return { ...mould, state: 'out', place: placeAt(at), outForOrder: 'SC2601', machine: machines[0] }
    return at < 24 ? { ...mould, state: 'stored', place: placeAt(at) } : mould
  })
