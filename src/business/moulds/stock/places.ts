import type { PlaceNode } from '../records'

/** A node of the tree of places, with its codes from the top down. */
export interface PlaceEntry {
  /** Codes alone repeat: each warehouse may have an area "A". */
  key: string
  codes: string[]
  label: string
  /** The whole way to it: "原料仓/A区". */
  text: string
  children: PlaceEntry[]
}
export const placeTree = { value: 'key', label: 'label', children: 'children' }

export const placeEntries = (
  nodes: PlaceNode[] | null | undefined,
  above: Pick<PlaceEntry, 'codes' | 'text'> = { codes: [], text: '' },
): PlaceEntry[] =>
  (nodes ?? []).map(({ label, value, children }) => {
    const codes = [...above.codes, value]
    const text = above.text ? `${above.text}/${label}` : label
    return { key: keyOf(codes), codes, label, text, children: placeEntries(children, { codes, text }) }
  })
export const keyOf = (codes: string[]) => JSON.stringify(codes.map(String))

/** How the service names the levels below a factory. A level that was left open is an empty text. */
export const storageCodes = ([warehouseCode = '', warehouseArea = '', warehouseSpace = '']: string[]) => ({
  warehouseCode,
  warehouseArea,
  warehouseSpace,
})
