import type { Ids } from '../ids'
import { materialOf } from '../warehouse/materials'
import { round, sumOf } from '../warehouse/quantities'
import { placeCodes, type PlaceCodes } from '../warehouse/places'
import type { Stock, StockRecord } from '../warehouse/stock'
import { settingOf, systemOf } from './processes'
import type { ProductionTask } from './tasks'

/** A batch that was fed to a task. */
export interface FedBatch {
  id: string
  materialNo: string
  batchNo: string
  quantity: number
  auxiliaryQuantity: number
  /** Serial numbers of the pieces. Empty if the material has none. */
  serials: string[]
  /** First place that the batch was taken from. It is returned there. */
  place: PlaceCodes
  /** Feeding mode, such as "bomInputMaterial". */
  mode: string
  /** Number of the picking document that issued the batch to the production line. */
  pickTaskNo: string
  /** Number of pieces that were reported before the batch was fed, and so used none of it. */
  piecesBefore: number
}

type BatchSource = PlaceCodes & Pick<FedBatch, 'materialNo' | 'batchNo' | 'serials'>

/** A batch that was returned from a task. */
interface ReturnedBatch extends FedBatch {
  taskCode: string
}

/** Quantity of each material in one piece, by feeding mode. */
const recipes: Record<string, [materialNo: string, perPiece: number][]> = {
  processInputMaterial: [
    ['M-1001', 0.5],
    ['M-2001', 2],
  ],
  bomInputMaterial: [
    ['M-2001', 2],
    ['M-2002', 1],
  ],
}

/** Material that a running task starts with, by the first feeding mode of its process. */
const initialFeeding: typeof recipes = {
  processInputMaterial: [
    ['M-1001', 40],
    ['M-2001', 80],
  ],
  bomInputMaterial: [
    ['M-2001', 80],
    ['M-2002', 40],
  ],
  recordInputMaterial: [['M-2001', 40]],
}
const initialBatchNos: Record<string, string> = { 'M-1001': 'P26110001', 'M-2001': 'P26110002', 'M-2002': 'P26110003' }

/** Feeds material from stock to production tasks, and returns what they do not use. */
export function createFeeding({ newId, newNumber }: Ids, stock: Stock) {
  const returnedBatches: ReturnedBatch[] = []
  const auxiliaryOf = (materialNo: string, quantity: number) => round(quantity * materialOf(materialNo)!.coefficient)

  function add(task: ProductionTask, mode: string, source: BatchSource, quantity: number, piecesBefore = task.reportedQuantity) {
    const { materialNo, batchNo, serials } = source
    const fedBatch: FedBatch = {
      id: newId('inputMaterial'),
      materialNo,
      batchNo,
      quantity,
      auxiliaryQuantity: auxiliaryOf(materialNo, quantity),
      serials,
      place: placeCodes(source),
      mode,
      pickTaskNo: newNumber('LL'),
      piecesBefore,
    }
    task.fedBatches.push(fedBatch)
    return fedBatch
  }

  /** Stock records of a batch number. If several materials share the number, only those of the first material. */
  function findRecords(batchNo: string): StockRecord[] {
    const records = stock.records.filter(record => record.batchNo === batchNo && record.quantity > 0)
    return records.filter(({ materialNo }) => materialNo === records[0].materialNo)
  }

  return {
    returnedBatches,
    findRecords,
    /** Feeds a running task its initial material. */
    addInitial(task: ProductionTask) {
      const place = { factoryCode: 'F1', warehouseCode: 'W103', shelfAreaCode: '', shelfCode: '' }
      const system = systemOf(task.process.processCode)
      const mode = Object.keys(initialFeeding).find(name => name in system)
      if (!mode) return
      // If the product is named after the material batch, a task takes only one batch.
      const hasSingleBatch = settingOf(task.process.processCode).batchNoSourceType === '1'
      const [fedBatch] = (hasSingleBatch ? initialFeeding[mode].slice(0, 1) : initialFeeding[mode]).map(
        ([materialNo, quantity]) =>
          add(task, mode, { ...place, materialNo, batchNo: initialBatchNos[materialNo], serials: [] }, quantity, 0),
      )
      // Part of the first material has already been returned.
      const returnedPart = { quantity: 5, auxiliaryQuantity: auxiliaryOf(fedBatch.materialNo, 5) }
      returnedBatches.push({ ...fedBatch, ...returnedPart, id: newId('returnMaterial'), taskCode: task.code })
    },
    /** Needed and fed quantities of a task in one feeding mode, by material. */
    linesOf: (task: ProductionTask, mode: string) =>
      recipes[mode].map(([materialNo, perPiece]) => {
        const batches = task.fedBatches.filter(fedBatch => fedBatch.mode === mode && fedBatch.materialNo === materialNo)
        return {
          materialNo,
          neededQuantity: round(task.neededQuantity * perPiece),
          fedQuantity: sumOf(batches, ({ quantity }) => quantity),
          batches,
        }
      }),
    /** Returns undefined if the batch has too little stock. */
    feed(task: ProductionTask, mode: string, batchNo: string, quantity: number, auxiliaryQuantity?: number) {
      const takenRecords = stock.take(findRecords(batchNo), quantity)
      if (!takenRecords?.length) return undefined
      const fedBatch = add(task, mode, { ...takenRecords[0], serials: takenRecords.flatMap(({ serials }) => serials) }, quantity)
      if (auxiliaryQuantity !== undefined) fedBatch.auxiliaryQuantity = auxiliaryQuantity
      return fedBatch
    },
    /** Returns a fed batch, or part of it, to stock. Undefined if the quantity is not valid. */
    returnBatch(task: ProductionTask, id: string, quantity: number) {
      const fedBatch = task.fedBatches.find(batch => batch.id === id)
      if (!fedBatch || quantity <= 0 || quantity > fedBatch.quantity) return undefined
      stock.put(fedBatch.place, fedBatch.materialNo, fedBatch.batchNo, quantity, {
        serials: fedBatch.serials.splice(0, quantity),
      })
      const auxiliaryQuantity = round((fedBatch.auxiliaryQuantity * quantity) / fedBatch.quantity)
      returnedBatches.push({ ...fedBatch, id: newId('returnMaterial'), quantity, auxiliaryQuantity, taskCode: task.code })
      fedBatch.auxiliaryQuantity = round(fedBatch.auxiliaryQuantity - auxiliaryQuantity)
      fedBatch.quantity = round(fedBatch.quantity - quantity)
      if (!fedBatch.quantity) task.fedBatches.splice(task.fedBatches.indexOf(fedBatch), 1)
      return fedBatch
    },
    /** Subtracts the material of the reported pieces: the planned quantity for each piece, or 1 if none is planned. */
    subtractUsed(task: ProductionTask) {
      const openNeeds = new Map<string, number>()
      for (const fedBatch of task.fedBatches) {
        const needKey = fedBatch.mode + fedBatch.materialNo
        const perPiece = recipes[fedBatch.mode]?.find(([materialNo]) => materialNo === fedBatch.materialNo)?.[1] ?? 1
        const newPieces = Math.max(0, task.reportedQuantity - fedBatch.piecesBefore)
        const neededQuantity = Math.min(openNeeds.get(needKey) ?? Infinity, round(newPieces * perPiece))
        const usedQuantity = Math.min(neededQuantity, fedBatch.quantity)
        openNeeds.set(needKey, round(neededQuantity - usedQuantity))
        fedBatch.quantity = round(fedBatch.quantity - usedQuantity)
        fedBatch.auxiliaryQuantity = auxiliaryOf(fedBatch.materialNo, fedBatch.quantity)
        fedBatch.serials.splice(0, usedQuantity)
      }
      task.fedBatches = task.fedBatches.filter(({ quantity }) => quantity)
    },
  }
}
