import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf, materials, type Material } from './materials'
import { placeCodes, placeFields, type PlaceCodes } from './places'
import { round, sumOf } from './quantities'
import { suppliers } from './suppliers'

/** Stock of one batch at one place. */
export interface StockRecord extends PlaceCodes {
  id: string
  materialNo: string
  batchNo: string
  quantity: number
  /** Quantity that is reserved for documents. */
  reserved: number
  shelfInfo: string
  serials: string[]
  /** When the batch was first received, and its supplier. The supplier is empty if the batch was produced here. */
  since: string
  supplierName: string
}

type Origin = Pick<StockRecord, 'serials' | 'since' | 'supplierName'>

const levels = ['factoryCode', 'warehouseCode', 'shelfAreaCode', 'shelfCode'] as const

/** Whether a record is within a place. Levels that are empty match every record. */
export const isWithin = (place: Partial<PlaceCodes>) => (record: PlaceCodes) =>
  levels.every(level => !place[level] || place[level] === record[level])

export const isSamePlace = (one: PlaceCodes, other: PlaceCodes) => levels.every(level => one[level] === other[level])

const shelf = (warehouse: string, area: string, row: string): PlaceCodes => ({
  factoryCode: `F${warehouse[1]}`,
  warehouseCode: warehouse,
  shelfAreaCode: `${warehouse}-${area}`,
  shelfCode: `${warehouse}-${area}-${row}`,
})

/** Serial numbers for new pieces of a batch. `before`: number of its pieces that already have one. */
export const newSerials = (materialNo: string, batchNo: string, quantity: number, before = 0) =>
  materialOf(materialNo)?.hasSerials ? Array.from({ length: quantity }, (_, piece) => `${batchNo}-${before + piece + 1}`) : []

/** Sorts records in the order in which they are issued. */
export const oldestFirst = (records: StockRecord[]) =>
  [...records].sort((one, other) => one.since.localeCompare(other.since) || one.batchNo.localeCompare(other.batchNo))

/** Usual warehouse of a material. */
export const warehouseOf = ({ category }: Material) => (category === 'GOODS' ? 'W102' : 'W101')

/** Products made to order that have not been delivered yet. */
const undeliveredProducts: [materialNo: string, quantity: number][] = [
  ['M-4011', 10],
  ['M-4014', 25],
  ['M-4017', 40],
  ['M-4020', 30],
  ['M-5001', 600],
]

/** The stock of the factory, shared by all services. */
export function createStock({ newId }: Ids) {
  const records: StockRecord[] = []

  /** Adds a quantity to the stock of a place. A batch that is already in stock elsewhere keeps its date and supplier. */
  function put(place: PlaceCodes, materialNo: string, batchNo: string, quantity: number, more: Partial<Origin> = {}) {
    const { serials = [], ...origin } = more
    const batch = records.filter(entry => entry.materialNo === materialNo && entry.batchNo === batchNo)
    const existing = batch.find(entry => isSamePlace(entry, place))
    if (!existing) {
      const { since = timeText(), supplierName = '' } = batch.at(0) ?? origin
      const fields = { id: newId('shelfModel'), materialNo, batchNo, quantity, reserved: 0, shelfInfo: '', serials }
      records.push({ ...fields, ...placeCodes(place), since, supplierName })
      return
    }
    existing.quantity = round(existing.quantity + quantity)
    existing.serials.push(...serials)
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
  const [firstRecord] = records
  undeliveredProducts.forEach(([materialNo, quantity], at) =>
    put(shelf('W102', 'B', '03'), materialNo, `P2611${String(90 + at)}01`, quantity, { since }),
  )
  put({ ...shelf('W103', '', ''), shelfAreaCode: '', shelfCode: '' }, firstRecord.materialNo, firstRecord.batchNo, 36)

  return {
    records,
    put,
    at: (place: Partial<PlaceCodes>) => records.filter(isWithin(place)),
    available: ({ quantity, reserved }: StockRecord) => round(quantity - reserved),
    /** Runs `act`, and undoes all its changes to the stock if it returns an error. */
    allOrNothing<Fault>(act: () => Fault | undefined): Fault | undefined {
      const before = records.map(record => ({ ...record, serials: [...record.serials] }))
      const fault = act()
      if (fault) records.splice(0, Infinity, ...before)
      return fault
    },
    /**
     * Takes a quantity from stock records, the oldest batch first, and the named serial numbers before others. Returns the parts
     * that were taken, or undefined if there is not enough.
     */
    take(from: StockRecord[], needed: number, serialNos: string[] = []) {
      if (sumOf(from, entry => entry.quantity - entry.reserved) < needed) return undefined
      let remaining = needed
      return oldestFirst(from).flatMap(entry => {
        const quantity = Math.min(round(entry.quantity - entry.reserved), remaining)
        if (quantity <= 0) return []
        remaining = round(remaining - quantity)
        entry.quantity = round(entry.quantity - quantity)
        entry.serials.sort((one, other) => Number(serialNos.includes(other)) - Number(serialNos.includes(one)))
        return [{ ...entry, quantity, serials: entry.serials.splice(0, entry.serials.length && quantity) }]
      })
    },
  }
}

export type Stock = ReturnType<typeof createStock>

export const auxiliary = ({ coefficient, auxiliaryUnitMeasure }: Material, quantity: number) =>
  Number((quantity * coefficient).toFixed(auxiliaryUnitMeasure || 2))

/** Sums the records of one material as the services return them, with the place of the first record. */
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

/** Groups records by a key, in the order of their first record. */
export function groupRecords(records: StockRecord[], keyOf: (record: StockRecord) => string): StockRecord[][] {
  const groups = new Map<string, StockRecord[]>()
  for (const record of records) groups.set(keyOf(record), [...(groups.get(keyOf(record)) ?? []), record])
  return [...groups.values()]
}
