/*
 * Fills a mould store with example putaways, stock-outs and a stock-in, some finished and some
 * open. The documents are created through the store and then adjusted in place, so this relies on
 * the store returning the stored objects. The stock-in takes its moulds from the finished
 * stock-out, which must therefore be filled first.
 */
import type { PutawayLine } from '@/business/moulds/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { mouldKinds, type Mould, type MouldKind } from '../production/moulds'
import { timeText } from '../records'
import { typesWithMaterial } from './fields'
import type { MouldStore } from './store'

const place = {
  factoryCode: 'F1',
  factoryCodeStr: '第一工厂',
  warehouseStr: '原料仓/A区',
  warehouseCode: 'W101',
  warehouseArea: 'W101-A',
}

/** Adds finished and open documents to the mould store. */
export function addFirstDocuments({ newId }: Ids, store: MouldStore, moulds: Mould[], keeper: Person, requester: Person) {
  // `more` is spread last, so its values win over those taken from the mould kind.
  const line = ({ moldCode, moldName, moldSpec, type }: MouldKind, more: PutawayLine): PutawayLine => ({
    id: newId('mouldPutawayLine'),
    moldCode,
    mouldName: moldName,
    mouldCategoryName: typesWithMaterial.find(({ code }) => code === type)?.name,
    mouldSpec: moldSpec,
    ...more,
  })
  store.addPutaway(keeper, [line(mouldKinds[0], { putawayApplyNum: 1, putawayPracticalNum: 1, ...place })]).isDone = true
  // Asks for 2 and 3 moulds with only 1 of each put away, so both lines are partly done.
  const requestedLines = mouldKinds.slice(1, 3).map((kind, at) => line(kind, { putawayApplyNum: at + 2, putawayPracticalNum: 1 }))
  store.addPutaway(requester, requestedLines, false)
  store.addPutaway(keeper, [line(mouldKinds[3], { putawayApplyNum: 1, usePlanNum: 500000, ...place })])

  const finishedStockOut = store.addStockOut(requester, 'SC2601')
  finishedStockOut.moulds = moulds.filter(({ state }) => state === 'out')
  finishedStockOut.isDone = true
  store.addStockOut(keeper, 'SC2602').moulds = moulds.slice(0, 2)
  store.addStockIn(keeper, finishedStockOut.moulds)
  // Replaces the creation times, in each list separately, by 2, 21, 40 and so on hours ago in list
  // order.
  for (const documents of [store.putaways, store.stockOuts, store.stockIns])
    documents.forEach((document, at) => (document.createTime = timeText(2 + at * 19)))
}
