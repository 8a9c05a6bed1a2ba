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
  by: Person
}
/** Moulds that get a place. Not `isGathered`: they were applied for elsewhere, and come to the store bit by bit. */
export interface MouldPutaway extends Document {
  isGathered: boolean
  lines: PutawayLine[]
}
/** Moulds that leave the store for a work order, or come back. */
export interface MouldMove extends Document {
  workOrder: string
  moulds: Mould[]
}

/** The store of moulds. */
export function createMouldStore({ newId, newNumber }: Ids, moulds: Mould[]) {
  const document = (prefix: string, by: Person): Document => ({
    id: newId(`mould${prefix}`),
    number: newNumber(prefix),
    isDone: false,
    createTime: timeText(),
    by,
  })
  const putaways: MouldPutaway[] = []
  const stockOuts: MouldMove[] = []
  const stockIns: MouldMove[] = []
  const keep = <Kept extends Document>(list: Kept[], kept: Kept) => {
    list.unshift(kept)
    return kept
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
    addPutaway: (by: Person, lines: PutawayLine[], isGathered = true) =>
      keep(putaways, { ...document('SJ', by), lines, isGathered }),
    addStockOut: (by: Person, workOrder: string) => keep(stockOuts, { ...document('MC', by), workOrder, moulds: [] }),
    addStockIn: (by: Person, returned: Mould[]) => keep(stockIns, { ...document('MR', by), workOrder: '', moulds: returned }),

    /** The moulds get their places, or something is missing. Pieces that nobody has seen yet get their number now. */
    putAway(putaway: MouldPutaway): string | undefined {
      if (!putaway.lines.length) return '请添加模具'
      for (const line of putaway.lines) {
        if (!(Number(line.putawayApplyNum) > 0)) return '请输入申请上架数量'
        if (Number(line.putawayApplyNum) > 100) return '一次最多上架100套'
        if (!mouldKinds.some(({ moldCode }) => moldCode === line.moldCode)) return '模具不存在'
        if (pathOf(placeOf(line)).length < 2) return '请选择存放位置'
      }
      for (const line of putaway.lines) {
        const kind = mouldKinds.find(({ moldCode }) => moldCode === line.moldCode)!
        for (let left = Number(line.putawayApplyNum) - Number(line.putawayPracticalNum ?? 0); left > 0; left--) {
          let mould = moulds.find(({ moldCode, state }) => moldCode === line.moldCode && state === 'new')
          if (!mould) moulds.push((mould = newMould(kind, moulds.length)))
          Object.assign(mould, { state: 'stored', place: placeOf(line) })
        }
        line.putawayPracticalNum = line.putawayApplyNum
      }
      putaway.isDone = true
      return undefined
    },
    take(move: MouldMove): string | undefined {
      if (!move.moulds.length) return '请选择模具'
      const missing = move.moulds.find(({ state }) => state !== 'stored')
      if (missing) return `模具${missing.moldNo}不在库`
      for (const mould of move.moulds) Object.assign(mould, { state: 'out', outFor: move.workOrder })
      move.isDone = true
      return undefined
    },
    /** Each goes back to where it was taken from. */
    bringBack(move: MouldMove): string | undefined {
      if (!move.moulds.length) return '请选择模具'
      const other = move.moulds.find(({ state }) => state !== 'out')
      if (other) return `模具${other.moldNo}未出库`
      for (const mould of move.moulds) Object.assign(mould, { state: 'stored', outFor: undefined })
      move.isDone = true
      return undefined
    },
    findMoulds: (sent: { id: Id }[] = []) => sent.flatMap(({ id }) => moulds.find(mould => mould.id === String(id)) ?? []),
  }
}
export type MouldStore = ReturnType<typeof createMouldStore>
