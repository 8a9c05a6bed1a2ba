import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf, materials, type Material } from './materials'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { round, sumOf } from './quantities'
import { suppliers } from './suppliers'

/** What lies of one batch at one place. */
export interface StockRecord extends PlaceCodes {
  id: string
  materialNo: string
  batchNo: string
  quantity: number
  /** Promised to documents. */
  reserved: number
  shelfInfo: string
  serials: string[]
  /** When the batch came in first, and who has sent it; nobody where it was made here. */
  since: string
  supplierName: string
}

type Origin = Pick<StockRecord, 'serials' | 'since' | 'supplierName'>

const levels = ['factoryCode', 'warehouseCode', 'shelfAreaCode', 'shelfCode'] as const

/** Levels that are not given fit every place. */
export const liesAt = (place: Partial<PlaceCodes>) => (record: PlaceCodes) =>
  levels.every(level => !place[level] || place[level] === record[level])

export const isSame = (one: PlaceCodes, other: PlaceCodes) => levels.every(level => one[level] === other[level])

const shelf = (warehouse: string, area: string, row: string): PlaceCodes => ({
  factoryCode: `F${warehouse[1]}`,
  warehouseCode: warehouse,
  shelfAreaCode: `${warehouse}-${area}`,
  shelfCode: `${warehouse}-${area}-${row}`,
})

/** Pieces get their numbers with their batch. `before`: how many of it have some already. */
export const newSerials = (materialNo: string, batchNo: string, quantity: number, before = 0) =>
  materialOf(materialNo)?.hasSerials ? Array.from({ length: quantity }, (_, piece) => `${batchNo}-${before + piece + 1}`) : []

/** In the order in which goods leave. */
export const oldestFirst = (records: StockRecord[]) =>
  [...records].sort((one, other) => one.since.localeCompare(other.since) || one.batchNo.localeCompare(other.batchNo))

/** Where a material is kept. */
export const warehouseOf = ({ category }: Material) => (category === 'GOODS' ? 'W102' : 'W101')

/** Made for customers, and not yet delivered to them. */
const finished: [materialNo: string, quantity: number][] = [
  ['M-4011', 10],
  ['M-4014', 25],
  ['M-4017', 40],
  ['M-4020', 30],
  ['M-5001', 600],
]

/** The stock of the factory. What is moved, counted, received or issued changes it for all who ask next. */
export function createStock({ newId }: Ids) {
  const records: StockRecord[] = []

  /** A batch that comes to another place keeps its age and its supplier. */
  function put(place: PlaceCodes, materialNo: string, batchNo: string, quantity: number, more: Partial<Origin> = {}) {
    const { serials = [], ...origin } = more
    const batch = records.filter(entry => entry.materialNo === materialNo && entry.batchNo === batchNo)
    const known = batch.find(entry => isSame(entry, place))
    if (!known) {
      const { since = timeText(), supplierName = '' } = batch.at(0) ?? origin
      const told = { id: newId('shelfModel'), materialNo, batchNo, quantity, reserved: 0, shelfInfo: '', serials }
      records.push({ ...told, ...placeCodes(place), since, supplierName })
      return
    }
    known.quantity = round(known.quantity + quantity)
    known.serials.push(...serials)
  }

  const since = timeText(90)
  materials.forEach((material, index) => {
    const warehouse = warehouseOf(material)
    const places = [shelf(warehouse, 'A', `0${(index % 3) + 1}`), shelf(warehouse, 'B', `0${((index + 1) % 3) + 1}`)]
    places.forEach((place, at) => {
      const quantity = material.hasSerials ? 4 + at : 120 * (index + 1) + 55.5 * Number(material.unitMeasure > 0) + at * 40
      const batchNo = `P2612${String(index * 2 + at + 1).padStart(4, '0')}`
      const serials = newSerials(material.materialNo, batchNo, quantity)
      const supplierName = material.category === 'GOODS' ? '' : suppliers[1 - at].supplyName
      put(place, material.materialNo, batchNo, quantity, { serials, since, supplierName })
    })
    records[records.length - 1].reserved = material.hasSerials ? 1 : 10
  })
  const [first] = records
  finished.forEach(([materialNo, quantity], at) =>
    put(shelf('W102', 'B', '03'), materialNo, `P2611${String(90 + at)}01`, quantity, { since }),
  )
  put({ ...shelf('W103', '', ''), shelfAreaCode: '', shelfCode: '' }, first.materialNo, first.batchNo, 36)

  return {
    records,
    put,
    at: (place: Partial<PlaceCodes>) => records.filter(liesAt(place)),
    available: ({ quantity, reserved }: StockRecord) => round(quantity - reserved),
    /** Books all that `act` does with the stock, or, where it answers why something cannot be, nothing of it. */
    allOrNothing<Fault>(act: () => Fault | undefined): Fault | undefined {
      const before = records.map(record => ({ ...record, serials: [...record.serials] }))
      const fault = act()
      if (fault) records.splice(0, Infinity, ...before)
      return fault
    },
    /**
     * Takes a quantity from these records, the oldest batch first, and the named pieces before others. Gives what was taken of
     * each; nothing if there is too little.
     */
    take(from: StockRecord[], wanted: number, named: string[] = []) {
      if (sumOf(from, entry => entry.quantity - entry.reserved) < wanted) return undefined
      let left = wanted
      return oldestFirst(from).flatMap(entry => {
        const quantity = Math.min(round(entry.quantity - entry.reserved), left)
        if (quantity <= 0) return []
        left = round(left - quantity)
        entry.quantity = round(entry.quantity - quantity)
        entry.serials.sort((one, other) => Number(named.includes(other)) - Number(named.includes(one)))
        return [{ ...entry, quantity, serials: entry.serials.splice(0, entry.serials.length && quantity) }]
      })
    },
  }
}

export type Stock = ReturnType<typeof createStock>

export const auxiliary = ({ coefficient, auxiliaryUnitMeasure }: Material, quantity: number) =>
  Number((quantity * coefficient).toFixed(auxiliaryUnitMeasure || 2))

/** Records of one material as the services answer them: together, at the place where the first of them lies. */
export function stockFields(records: StockRecord[]) {
  const [record] = records
  const material = materialOf(record.materialNo)!
  const quantity = sumOf(records, entry => entry.quantity)
  const available = sumOf(records, entry => entry.quantity - entry.reserved)
  return {
    ...placeFields(record),
    materialNo: material.materialNo,
    modelName: material.modelName,
    modelSpec: material.modelSpec,
    unitMeasure: material.unitMeasure,
    unitName: material.unitName,
    auxiliaryUnitName: material.auxiliaryUnitName,
    auxiliaryUnitMeasure: material.auxiliaryUnitMeasure,
    coefficient: material.coefficient,
    fixedUnit: material.fixedUnit,
    batchNo: record.batchNo,
    stockQuantity: quantity,
    reservedQuantity: sumOf(records, entry => entry.reserved),
    availableQuantity: available,
    auxiliaryStockQuantity: auxiliary(material, available),
  }
}

/** The records that a key puts together, in the order of their first one. */
export function grouped(records: StockRecord[], keyOf: (record: StockRecord) => string): StockRecord[][] {
  const groups = new Map<string, StockRecord[]>()
  for (const record of records) groups.set(keyOf(record), [...(groups.get(keyOf(record)) ?? []), record])
  return [...groups.values()]
}
