import type { Mould, PutawayLine } from '@/business/moulds/records'
import { done, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import { mouldView } from '../../moulds/fields'
import type { MouldMove, MouldPutaway } from '../../moulds/store'
import { holds, rowsOf, type Paged } from './lookups'

type Asked = { keyword?: string } & Paged
type Named = { id: string }

const unknown = refuse(400, '单据不存在')
const isClosed = refuse(400, '单据已提交，不能修改')

const putawayView = ({ id, number, isDone, createTime, by, lines, isGathered }: MouldPutaway) => ({
  id,
  putawayNo: number,
  dataSource: isGathered ? '1' : '2',
  status: isDone ? '2' : '1',
  statusStr: isDone ? '已上架' : '待上架',
  createTime,
  createUserStr: by.realName,
  detailList: lines,
})

/** Moulds that get a place in the store, leave it and come back. */
export const mouldStore: Trade = ({ newId, people, moulds: { store } }) => {
  const { putaways, stockOuts, stockIns } = store
  const moveView = (doneName: string, openName: string) => (move: MouldMove) => ({
    id: move.id,
    stockNo: move.number,
    productionWorkNo: move.workOrder,
    applyUser: move.by.id,
    applyUserStr: move.by.realName,
    status: move.isDone ? '2' : '1',
    statusStr: move.isDone ? doneName : openName,
    createTime: move.createTime,
    moldList: move.moulds.map(mouldView),
  })
  const outView = moveView('已出库', '待出库')
  const inView = moveView('已入库', '待入库')

  const listed =
    (moves: MouldMove[], view: typeof outView): Handler =>
    ({ keyword, ...page }: Asked) =>
      rowsOf(
        moves
          .filter(move => holds(keyword, move.number, move.workOrder, ...move.moulds.map(({ moldNo }) => moldNo)))
          .map(move => ({ ...view(move), moldList: undefined })),
        page,
      )
  const found =
    (moves: MouldMove[], view: typeof outView): Handler =>
    ({ id }: Named) => {
      const move = moves.find(known => known.id === id)
      return move ? view(move) : unknown
    }
  /** Keeps the moulds of a document, and then books it, if `book` is given. */
  const kept =
    (moves: MouldMove[], book?: (move: MouldMove) => string | undefined): Handler =>
    ({ id, moldList }: Named & { moldList: Mould[] }) => {
      const move = moves.find(known => known.id === id)
      if (!move) return unknown
      if (move.isDone) return isClosed
      move.moulds = store.findMoulds(moldList)
      const fault = book?.(move)
      return fault ? refuse(400, fault) : done(book ? '提交成功' : '保存成功')
    }
  const deleted =
    (documents: { id: string; isDone: boolean }[]): Handler =>
    ({ ids }: { ids: string[] }) => {
      const chosen = documents.filter(({ id }) => ids.includes(id))
      if (!chosen.length || chosen.length < ids.length) return unknown
      if (chosen.some(({ isDone }) => isDone)) return refuse(400, '已提交的单据不能删除')
      for (const document of chosen) documents.splice(documents.indexOf(document), 1)
      return done('删除成功')
    }

  const putAway =
    (book?: (putaway: MouldPutaway) => string | undefined): Handler =>
    ({ id, detailList }: { id?: string; detailList: PutawayLine[] }, { user }) => {
      const known = putaways.find(putaway => putaway.id === id)
      if (id && !known) return unknown
      if (known?.isDone) return isClosed
      const lines = detailList.map(line => ({ ...line, id: line.id || newId('mouldPutawayLine') }))
      const putaway = known ?? store.addPutaway(user, lines)
      putaway.lines = lines
      const fault = book?.(putaway)
      // What cannot be booked is not kept either.
      if (fault && !known) putaways.splice(putaways.indexOf(putaway), 1)
      return fault ? refuse(400, fault) : done(book ? '提交成功' : '保存成功')
    }

  return {
    'moldPutaway/queryPage': ({ keyword, ...page }: Asked) => {
      const chosen = putaways.filter(({ number, lines }) =>
        holds(keyword, number, ...lines.flatMap(({ moldCode, mouldName }) => [moldCode, mouldName])),
      )
      const { list, total } = rowsOf(chosen, page)
      return { records: list.map(putaway => ({ ...putawayView(putaway), detailList: undefined })), total }
    },
    'moldPutaway/queryInfo': ({ id }: Named) => {
      const putaway = putaways.find(known => known.id === id)
      return putaway ? putawayView(putaway) : unknown
    },
    'moldPutaway/deleteBatch': deleted(putaways),
    'moldPutawayDetail/save': putAway(),
    'moldPutawayDetail/submit': putAway(store.putAway),

    'stockOutHead/queryPage': listed(stockOuts, outView),
    'stockOutHead/queryInfo': found(stockOuts, outView),
    'stockOutHead/saveHeadData': ({ productionWorkNo, applyUser }: { productionWorkNo: string; applyUser: string }) => {
      const by = people.find(({ id }) => id === applyUser)
      if (!productionWorkNo || !by) return refuse(400, '请填写生产工单号和申请人')
      store.addStockOut(by, productionWorkNo)
      return undefined
    },
    'stockOutHead/saveItemData': kept(stockOuts),
    'stockOutHead/submitItemData': kept(stockOuts, store.take),
    'stockOutHead/deleteBatch': deleted(stockOuts),

    'stockInHead/queryPageIn': listed(stockIns, inView),
    'stockInHead/queryItem': found(stockIns, inView),
    'stockInHead/insertIn': ({ moldList }: { moldList: Mould[] }, { user }) => ({
      id: store.addStockIn(user, store.findMoulds(moldList)).id,
    }),
    'stockInHead/saveItem': kept(stockIns),
    'stockInHead/saveSubItem': kept(stockIns, store.bringBack),
    'stockInHead/deleteHeadMold': deleted(stockIns),
  }
}
