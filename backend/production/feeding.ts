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
  /** The numbers of its pieces, where they have some. */
  serials: string[]
  /** The first place from which it was taken, and to which it goes back. */
  place: PlaceCodes
  /** By which plan. */
  mode: string
  /** The document with which it was issued to the line. */
  pickTaskNo: string
  /** How many pieces there were by then, which took nothing of it. */
  madeBefore: number
}

type Taken = PlaceCodes & Pick<FedBatch, 'materialNo' | 'batchNo' | 'serials'>

/** What came back from a task. */
interface GivenBack extends FedBatch {
  taskCode: string
}

/** How much of each material one piece takes, by the plan of the process and by that of the order. */
const recipes: Record<string, [materialNo: string, each: number][]> = {
  processInputMaterial: [
    ['M-1001', 0.5],
    ['M-2001', 2],
  ],
  bomInputMaterial: [
    ['M-2001', 2],
    ['M-2002', 1],
  ],
}

/** With what work had begun, by the first way in which a process is fed. */
const firstFed: typeof recipes = {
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
const firstBatches: Record<string, string> = { 'M-1001': 'P26110001', 'M-2001': 'P26110002', 'M-2002': 'P26110003' }

/** The material that goes from the stock into the work. */
export function createFeeding({ newId, newNumber }: Ids, stock: Stock) {
  const returned: GivenBack[] = []
  const auxiliaryOf = (materialNo: string, quantity: number) => round(quantity * materialOf(materialNo)!.coefficient)

  function add(task: ProductionTask, mode: string, taken: Taken, quantity: number, madeBefore = task.reported) {
    const { materialNo, batchNo, serials } = taken
    const fed: FedBatch = {
      id: newId('inputMaterial'),
      materialNo,
      batchNo,
      quantity,
      auxiliaryQuantity: auxiliaryOf(materialNo, quantity),
      serials,
      place: placeCodes(taken),
      mode,
      pickTaskNo: newNumber('LL'),
      madeBefore,
    }
    task.fed.push(fed)
    return fed
  }

  /** The stock of a batch, by what its label says. What came with one delivery can share a number: then it is the first of it. */
  function find(batchNo: string): StockRecord[] {
    const found = stock.records.filter(record => record.batchNo === batchNo && record.quantity > 0)
    return found.filter(({ materialNo }) => materialNo === found[0].materialNo)
  }

  return {
    returned,
    find,
    /** What is under way has got something. */
    begin(task: ProductionTask) {
      const place = { factoryCode: 'F1', warehouseCode: 'W103', shelfAreaCode: '', shelfCode: '' }
      const system = systemOf(task.process.processCode)
      const mode = Object.keys(firstFed).find(name => name in system)
      if (!mode) return
      // Where a product is named after its batch, a task gets only one.
      const takesOne = settingOf(task.process.processCode).batchNoSourceType === '1'
      const [fed] = (takesOne ? firstFed[mode].slice(0, 1) : firstFed[mode]).map(([materialNo, quantity]) =>
        add(task, mode, { ...place, materialNo, batchNo: firstBatches[materialNo], serials: [] }, quantity, 0),
      )
      // It had got more than it could use.
      const back = { quantity: 5, auxiliaryQuantity: auxiliaryOf(fed.materialNo, 5) }
      returned.push({ ...fed, ...back, id: newId('returnMaterial'), taskCode: task.code })
    },
    /** What a task needs by a plan, with what it got. */
    linesOf: (task: ProductionTask, mode: string) =>
      recipes[mode].map(([materialNo, each]) => {
        const batches = task.fed.filter(fed => fed.mode === mode && fed.materialNo === materialNo)
        return { materialNo, needed: round(task.needed * each), fed: sumOf(batches, ({ quantity }) => quantity), batches }
      }),
    /** Nothing: there is not so much of it. */
    feed(task: ProductionTask, mode: string, batchNo: string, quantity: number, auxiliaryQuantity?: number) {
      const taken = stock.take(find(batchNo), quantity)
      if (!taken?.length) return undefined
      const fed = add(task, mode, { ...taken[0], serials: taken.flatMap(({ serials }) => serials) }, quantity)
      if (auxiliaryQuantity !== undefined) fed.auxiliaryQuantity = auxiliaryQuantity
      return fed
    },
    /** All of a batch, or a part. */
    giveBack(task: ProductionTask, id: string, quantity: number) {
      const fed = task.fed.find(batch => batch.id === id)
      if (!fed || quantity <= 0 || quantity > fed.quantity) return undefined
      stock.put(fed.place, fed.materialNo, fed.batchNo, quantity, { serials: fed.serials.splice(0, quantity) })
      const auxiliaryQuantity = round((fed.auxiliaryQuantity * quantity) / fed.quantity)
      returned.push({ ...fed, id: newId('returnMaterial'), quantity, auxiliaryQuantity, taskCode: task.code })
      fed.auxiliaryQuantity = round(fed.auxiliaryQuantity - auxiliaryQuantity)
      fed.quantity = round(fed.quantity - quantity)
      if (!fed.quantity) task.fed.splice(task.fed.indexOf(fed), 1)
      return fed
    },
    /** Takes off what pieces were made of: of each material as much as planned, else one for each piece. */
    useUp(task: ProductionTask) {
      const open = new Map<string, number>()
      for (const fed of task.fed) {
        const plan = fed.mode + fed.materialNo
        const each = recipes[fed.mode]?.find(([materialNo]) => materialNo === fed.materialNo)?.[1] ?? 1
        const made = Math.max(0, task.reported - fed.madeBefore)
        const needed = Math.min(open.get(plan) ?? Infinity, round(made * each))
        const used = Math.min(needed, fed.quantity)
        open.set(plan, round(needed - used))
        fed.quantity = round(fed.quantity - used)
        fed.auxiliaryQuantity = auxiliaryOf(fed.materialNo, fed.quantity)
        fed.serials.splice(0, used)
      }
      task.fed = task.fed.filter(({ quantity }) => quantity)
    },
  }
}
