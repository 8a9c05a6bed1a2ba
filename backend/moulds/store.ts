/*
 * Keeps the putaway, stock-out and stock-in documents of moulds beside the mould array that the
 * caller passes in. An add method creates a document that is not done yet; `putAway`, `takeOut` or
 * `bringBack` then checks it, updates its moulds and sets `isDone`. The moulds are shared objects,
 * so a new state shows wherever the same array is used. A mould goes from 'new' to 'stored', then
 * to 'out' and back to 'stored'. A failed check returns a message for the user, success returns
 * undefined.
 */
import type { Id, PutawayLine } from '@/business/moulds/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { mouldKinds, newMould, type Mould } from '../production/moulds'
import { timeText } from '../records'
import { pathOf } from '../warehouse/places'

interface Document {
  id: string
  number: string
  isDone: boolean
  createTime: string
  creator: Person
}
/** Putaway of moulds. Unless `isCreatedInApp`, it comes from an application, and its moulds arrive in several parts. */
export interface MouldPutaway extends Document {
  isCreatedInApp: boolean
  lines: PutawayLine[]
}
/** Moulds that leave the store for a work order, or come back. */
export interface MouldMove extends Document {
  workOrder: string
  moulds: Mould[]
}

/** The store of moulds. */
export function createMouldStore({ newId, newNumber }: Ids, moulds: Mould[]) {
  const newDocument = (prefix: string, creator: Person): Document => ({
    id: newId(`mould${prefix}`),
    number: newNumber(prefix),
    isDone: false,
    createTime: timeText(),
    creator,
  })
  const putaways: MouldPutaway[] = []
  const stockOuts: MouldMove[] = []
  const stockIns: MouldMove[] = []
  const addTo = <Doc extends Document>(list: Doc[], document: Doc) => {
    // The newest document comes first. The caller gets the same object that is in the list, so
    // later changes to it show there too.
    list.unshift(document)
    return document
  }

  const placeOf = ({ factoryCode = '', warehouseCode = '', warehouseArea = '', warehouseSpace = '' }: PutawayLine) => ({
    factoryCode,
    warehouseCode,
    shelfAreaCode: warehouseArea,
    shelfCode: warehouseSpace,
  })

  return {
    putaways,
    stockOuts,
    stockIns,
    addPutaway: (creator: Person, lines: PutawayLine[], isCreatedInApp = true) =>
      addTo(putaways, { ...newDocument('SJ', creator), lines, isCreatedInApp }),
    addStockOut: (creator: Person, workOrder: string) =>
      addTo(stockOuts, { ...newDocument('MC', creator), workOrder, moulds: [] }),
    addStockIn: (creator: Person, returnedMoulds: Mould[]) =>
      addTo(stockIns, { ...newDocument('MR', creator), workOrder: '', moulds: returnedMoulds }),

    /**
     * Puts the moulds of a document away, and creates those that do not exist yet. Returns an error message if something is
     * missing.
     */
    putAway(putaway: MouldPutaway): string | undefined {
      if (!putaway.lines.length) return '请添加模具'
      // This loop only checks. No mould changes until each line has passed, so an error in the
      // last line does not leave the earlier ones half stored.
      for (const line of putaway.lines) {
        // A missing or unreadable number becomes NaN, which is not above 0 either, hence the
        // negated comparison.
        if (!(Number(line.putawayApplyNum) > 0)) return '请输入申请上架数量'
        if (Number(line.putawayApplyNum) > 100) return '一次最多上架100套'
        if (!mouldKinds.some(({ moldCode }) => moldCode === line.moldCode)) return '模具不存在'
        if (pathOf(placeOf(line)).length < 2) return '请选择存放位置'
      }
      for (const line of putaway.lines) {
        const kind = mouldKinds.find(({ moldCode }) => moldCode === line.moldCode)!
        // Counts what is still to be stored: 5 applied for and 2 already put away gives three
        // rounds. Both numbers are equal afterwards, so a repeated call stores nothing more for
        // the line.
        for (let remaining = Number(line.putawayApplyNum) - Number(line.putawayPracticalNum ?? 0); remaining > 0; remaining--) {
          // An existing 'new' mould is used before another is created. It becomes 'stored' in the
          // same round, so the next round cannot pick it again.
          let mould = moulds.find(({ moldCode, state }) => moldCode === line.moldCode && state === 'new')
          if (!mould) moulds.push((mould = newMould(kind, moulds.length)))
          Object.assign(mould, { state: 'stored', place: placeOf(line) })
        }
        line.putawayPracticalNum = line.putawayApplyNum
      }
      putaway.isDone = true
      return undefined
    },
    takeOut(move: MouldMove): string | undefined {
      if (!move.moulds.length) return '请选择模具'
      const missingMould = move.moulds.find(({ state }) => state !== 'stored')
      if (missingMould) return `模具${missingMould.moldNo}不在库`
      // `place` stays on the mould, because `bringBack` does not set it again.
      for (const mould of move.moulds) Object.assign(mould, { state: 'out', outForOrder: move.workOrder })
      move.isDone = true
      return undefined
    },
    /** Returns moulds to the places from which they were taken. */
    bringBack(move: MouldMove): string | undefined {
      if (!move.moulds.length) return '请选择模具'
      const wrongMould = move.moulds.find(({ state }) => state !== 'out')
      if (wrongMould) return `模具${wrongMould.moldNo}未出库`
      for (const mould of move.moulds) Object.assign(mould, { state: 'stored', outForOrder: undefined })
      move.isDone = true
      return undefined
    },
    // Follows the order of the references and skips ids without a mould. Ids are compared as text,
    // so 7 finds '7'.
    findMoulds: (references: { id: Id }[] = []) =>
      references.flatMap(({ id }) => moulds.find(mould => mould.id === String(id)) ?? []),
  }
}
export type MouldStore = ReturnType<typeof createMouldStore>
