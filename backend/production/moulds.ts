export interface Mould {
  id: string
  moldNo: string
  moldCode: string
  moldName: string
}

/** The moulds of the factory. */
export const createMoulds = (): Mould[] =>
  Array.from({ length: 12 }, (_, at) => ({
    id: `${at + 1}`,
    moldNo: `MJ-${String(at + 1).padStart(3, '0')}`,
    moldCode: `MC${at % 4}`,
    moldName: ['下料模', '定位夹具', '压铸模', '校直模'][at % 4],
  }))
