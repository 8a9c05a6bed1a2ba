/*
 * Answers the requests about the three kinds of mould documents: putaway, stock-out and stock-in.
 * A document starts open, may be saved repeatedly, and is locked once `isDone` is set. The
 * handlers are built by functions that receive the document list, the view and, for submitting, a
 * booking function of the store, so stock-out and stock-in share their code. A stock-out is
 * created from a work order and an applicant and gets its moulds later, while a stock-in is
 * created with its moulds.
 */
import type { Mould, PutawayLine } from '@/business/moulds/records'
import { succeed, refuse } from '../../answers'
import type { Handler, Trade } from '../../factory'
import { mouldView } from '../../moulds/fields'
import type { MouldMove, MouldPutaway } from '../../moulds/store'
import { containsKeyword, rowsOf, type PageParams } from './lookups'

type ListQuery = { keyword?: string } & PageParams
type DocumentKey = { id: string }

const notFound = refuse(400, '单据不存在')
const alreadySubmitted = refuse(400, '单据已提交，不能修改')

/**
 * Turns the flags into the codes and texts of the page: an open document created in the app gives
 * `dataSource` '1' and `status` '1'.
 */
const putawayView = ({ id, number, isDone, createTime, creator, lines, isCreatedInApp }: MouldPutaway) => ({
  id,
  putawayNo: number,
  dataSource: isCreatedInApp ? '1' : '2',
  status: isDone ? '2' : '1',
  statusStr: isDone ? '已上架' : '待上架',
  createTime,
  createUserStr: creator.realName,
  detailList: lines,
})

/** Putaway, stock-out and stock-in of moulds. */
export const mouldStore: Trade = ({ newId, people, moulds: { store } }) => {
  // These are the arrays the store holds, and the handlers below keep references to them.
  // Documents must therefore be added and removed in place; a new array would not be seen by the
  // other handlers.
  const { putaways, stockOuts, stockIns } = store
  // Fixes the names of the two states first and returns the view, so that both kinds of movement
  // can use it.
  const moveView = (doneName: string, openName: string) => (move: MouldMove) => ({
    id: move.id,
    stockNo: move.number,
    productionWorkNo: move.workOrder,
    applyUser: move.creator.id,
    applyUserStr: move.creator.realName,
    status: move.isDone ? '2' : '1',
    statusStr: move.isDone ? doneName : openName,
    createTime: move.createTime,
    moldList: move.moulds.map(mouldView),
  })
  const outView = moveView('已出库', '待出库')
  const inView = moveView('已入库', '待入库')

  // The keyword may match the document number, the work order or the number of a mould in the
  // document. The moulds are left out of the rows; `detailHandler` delivers them.
  const listHandler =
    (moves: MouldMove[], view: typeof outView): Handler =>
    ({ keyword, ...page }: ListQuery) =>
      rowsOf(
        moves
          .filter(move => containsKeyword(keyword, move.number, move.workOrder, ...move.moulds.map(({ moldNo }) => moldNo)))
          .map(move => ({ ...view(move), moldList: undefined })),
        page,
      )
  const detailHandler =
    (moves: MouldMove[], view: typeof outView): Handler =>
    ({ id }: DocumentKey) => {
      const move = moves.find(entry => entry.id === id)
      return move ? view(move) : notFound
    }
  /** Handler that saves the moulds of a document, and then books it if `book` is given. */
  const saveHandler =
    (moves: MouldMove[], book?: (move: MouldMove) => string | undefined): Handler =>
    ({ id, moldList }: DocumentKey & { moldList: Mould[] }) => {
      const move = moves.find(entry => entry.id === id)
      if (!move) return notFound
      if (move.isDone) return alreadySubmitted
      // Replaces the whole list: a mould missing from `moldList` is no longer part of the
      // document.
      move.moulds = store.findMoulds(moldList)
      // `book` returns the reason for a refusal, or undefined on success. The moulds are assigned
      // before it runs, so they remain in the document even when the booking is refused.
      const fault = book?.(move)
      return fault ? refuse(400, fault) : succeed(book ? '提交成功' : '保存成功')
    }
  const deleteHandler =
    (documents: { id: string; isDone: boolean }[]): Handler =>
    ({ ids }: { ids: string[] }) => {
      const selectedDocuments = documents.filter(({ id }) => ids.includes(id))
      // Fewer documents than ids means that an id is unknown, and then nothing is deleted. With
      // three ids and two matches the answer is `notFound`; an id sent twice has the same effect.
      if (!selectedDocuments.length || selectedDocuments.length < ids.length) return notFound
      if (selectedDocuments.some(({ isDone }) => isDone)) return refuse(400, '已提交的单据不能删除')
      // The loop runs over the filtered copy, so removing entries from `documents` does not make
      // it skip any.
      for (const document of selectedDocuments) documents.splice(documents.indexOf(document), 1)
      return succeed('删除成功')
    }

  const putawayHandler =
    (book?: (putaway: MouldPutaway) => string | undefined): Handler =>
    ({ id, detailList }: { id?: string; detailList: PutawayLine[] }, { user }) => {
      const storedPutaway = putaways.find(putaway => putaway.id === id)
      // Without an id a new document is created below, but an id that matches nothing is refused
      // and does not create one.
      if (id && !storedPutaway) return notFound
      if (storedPutaway?.isDone) return alreadySubmitted
      // Lines that already have an id keep it, so they stay recognisable over several saves; new
      // lines, also those with an empty id, get one.
      const lines = detailList.map(line => ({ ...line, id: line.id || newId('mouldPutawayLine') }))
      const putaway = storedPutaway ?? store.addPutaway(user, lines)
      // For a stored document this replaces the old lines, and they stay replaced if the booking
      // is refused.
      putaway.lines = lines
      const fault = book?.(putaway)
      // A new document that cannot be booked is not stored.
      if (fault && !storedPutaway) putaways.splice(putaways.indexOf(putaway), 1)
      return fault ? refuse(400, fault) : succeed(book ? '提交成功' : '保存成功')
    }

  return {
    'moldPutaway/queryPage': ({ keyword, ...page }: ListQuery) => {
      const matchingPutaways = putaways.filter(({ number, lines }) =>
        containsKeyword(keyword, number, ...lines.flatMap(({ moldCode, mouldName }) => [moldCode, mouldName])),
      )
      const { list, total } = rowsOf(matchingPutaways, page)
      // This page reads its rows from `records`, unlike the two other document lists, which return
      // the result of `rowsOf` as it is.
      return { records: list.map(putaway => ({ ...putawayView(putaway), detailList: undefined })), total }
    },
    'moldPutaway/queryInfo': ({ id }: DocumentKey) => {
      const putaway = putaways.find(entry => entry.id === id)
      return putaway ? putawayView(putaway) : notFound
    },
    'moldPutaway/deleteBatch': deleteHandler(putaways),
    'moldPutawayDetail/save': putawayHandler(),
    'moldPutawayDetail/submit': putawayHandler(store.putAway),

    'stockOutHead/queryPage': listHandler(stockOuts, outView),
    'stockOutHead/queryInfo': detailHandler(stockOuts, outView),
    'stockOutHead/saveHeadData': ({ productionWorkNo, applyUser }: { productionWorkNo: string; applyUser: string }) => {
      // The person recorded is the chosen applicant and not the user who sends the request.
      const by = people.find(({ id }) => id === applyUser)
      if (!productionWorkNo || !by) return refuse(400, '请填写生产工单号和申请人')
      store.addStockOut(by, productionWorkNo)
      // No id is returned, so the caller has to find the new document through the list.
      return undefined
    },
    'stockOutHead/saveItemData': saveHandler(stockOuts),
    'stockOutHead/submitItemData': saveHandler(stockOuts, store.takeOut),
    'stockOutHead/deleteBatch': deleteHandler(stockOuts),

    'stockInHead/queryPageIn': listHandler(stockIns, inView),
    'stockInHead/queryItem': detailHandler(stockIns, inView),
    'stockInHead/insertIn': ({ moldList }: { moldList: Mould[] }, { user }) => ({
      id: store.addStockIn(user, store.findMoulds(moldList)).id,
    }),
    'stockInHead/saveItem': saveHandler(stockIns),
    'stockInHead/saveSubItem': saveHandler(stockIns, store.bringBack),
    'stockInHead/deleteHeadMold': deleteHandler(stockIns),
  }
}
