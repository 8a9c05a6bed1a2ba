import type { PlaceNode } from '../records'

/** A node of the tree of storage places. `codes`: the codes of all levels from the top down to this one. */
export interface PlaceEntry {
  /** Unique key. The code alone is not unique, since each warehouse may have an area "A". */
  key: string
  codes: string[]
  label: string
  /** Names of all levels: "原料仓/A区". */
  text: string
  children: PlaceEntry[]
}
export const placeTree = { value: 'key', label: 'label', children: 'children' }

export const placeEntries = (
  nodes: PlaceNode[] | null | undefined,
  parent: Pick<PlaceEntry, 'codes' | 'text'> = { codes: [], text: '' },
): PlaceEntry[] =>
  (nodes ?? []).map(({ label, value, children }) => {
    const codes = [...parent.codes, value]
    const text = parent.text ? `${parent.text}/${label}` : label
    return { key: keyOf(codes), codes, label, text, children: placeEntries(children, { codes, text }) }
  })
export const keyOf = (codes: string[]) => JSON.stringify(codes.map(String))

/** Fields for the codes of the levels below a factory. Levels without a selection are empty. */
export const storageCodes = ([warehouseCode = '', warehouseArea = '', warehouseSpace = '']: string[]) => ({
  warehouseCode,
  warehouseArea,
  warehouseSpace,
})
