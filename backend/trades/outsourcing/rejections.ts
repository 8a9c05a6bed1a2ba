/*
 * Keeps rejection documents in memory and answers the calls that list, open, save, submit, cancel
 * and delete them. The documents are built from the seeds when the trade is set up, and the
 * replies share that one array. A document starts as new, status '1', unless its seed says
 * otherwise; saving, submitting and cancelling go through `change`, which accepts new documents
 * only. Deleting has a rule of its own.
 */
import type { Rejection, RejectionDocument, RejectionLine } from '@/pages/vantrel/outsourcing/records'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'

/**
 * Only status 1 can still be changed; 2 and 3 are final for `change`.
 */
const statusNames: Record<string, string> = { 1: '新建', 2: '已提交', 3: '已作废' }

/** Deliveries with rejected goods. The service creates a document for each delivery. */
const seeds: { order: string; supplier: string; materials: string[]; preparer?: string; status?: string }[] = [
  {
    order: 'WJ26120902',
    supplier: '东海金属制品（苏州）有限责任公司',
    materials: ['M-1002', 'M-2004'],
    preparer: 'user-vantrel',
  },
  { order: 'WJ26120901', supplier: '宏达表面处理有限公司', materials: ['M-2001'] },
  { order: 'WJ26120887', supplier: '江南热处理厂', materials: ['M-2002'], preparer: 'user-vantrel', status: '2' },
]

/** Rejections of delivered goods, in vantrel. */
export const rejections: Trade = ({ links, newId }) => {
  links.push({ module: 'sto', name: '委外加工', links: [['委外拒收', 'work-procedure/outsource-reject/index', 'vantrel']] })

  // Returns the code and its text together, so that the two cannot drift apart when a status
  // changes.
  const statusFields = (rejectionStatus: string) => ({ rejectionStatus, rejectionStatusStr: statusNames[rejectionStatus] })
  const documents = seeds.map(({ order, supplier, materials, preparer, status = '1' }, index): RejectionDocument => {
    // A new document has no rejected quantities yet, so they stay undefined for the user to fill
    // in. The seed with status '2' gets 20 on its line.
    const lines = materials.map((code): RejectionLine & { outsourceMaterialCode: string } => ({
      id: newId('rejectionDetail'),
      outsourceMaterialCode: code,
      outsourceMaterialName: materialOf(code)!.modelName,
      rejectionNum: status === '1' ? undefined : 20,
    }))
    // The zeros in the number are fixed and not padded, so the first document is JS26120001 and
    // the scheme keeps its length for up to nine seeds.
    const head: Rejection = {
      id: newId('outsourceRejection'),
      rejectionNo: `JS2612000${index + 1}`,
      outsourceWorkNo: order,
      outsourceSupplier: supplier,
      receiptDate: timeText(24 * (index + 1)).slice(0, 10),
      preparedByUserId: preparer,
      preparedByUserName: null,
      remark: '',
      ...statusFields(status),
    }
    return { outsourceRejection: head, rejectionDetailList: lines }
  })
  // Compares strictly, so an id of another type finds nothing and the result is undefined.
  const findRejection = (id: unknown) => documents.find(({ outsourceRejection }) => outsourceRejection.id === id)

  /** Changes a document. Refuses if it is no longer new. */
  function change(id: unknown, apply: (entry: RejectionDocument) => unknown) {
    const document = findRejection(id)
    if (!document) return refuse(400, '拒收单不存在')
    // The status text becomes part of the refusal, so a submitted document answers 拒收单已提交.
    const { rejectionStatus, rejectionStatusStr } = document.outsourceRejection
    // `void` drops what `apply` returns. Without it, the object from `Object.assign` would be sent
    // as the reply.
    return rejectionStatus === '1' ? void apply(document) : refuse(400, `拒收单${rejectionStatusStr}`)
  }

  const replies: ReturnType<Trade> = {
    // An empty keyword is contained in every number, so a query without one lists all documents.
    // Only the heads are listed, without their lines.
    queryPage: ({ keyword = '', ...page }: { keyword?: string; pageNo: number; pageSize: number }) =>
      pageOf(
        documents.map(({ outsourceRejection }) => outsourceRejection).filter(({ rejectionNo }) => rejectionNo!.includes(keyword)),
        page,
      ),
    queryRejectionDetail: ({ id }: { id: string }) => findRejection(id),
    saveOrSubmit: ({ outsourceRejection: head, rejectionDetailList: lines, submit }: RejectionDocument & { submit: boolean }) =>
      change(head.id, document => {
        // Assigns into the stored document, so the array keeps the same object. The status fields
        // follow `...head` and therefore override whatever status the caller sent. The head is
        // replaced as a whole: a field missing from the request is gone afterwards.
        Object.assign(document, {
          outsourceRejection: { ...head, ...statusFields(submit ? '2' : '1') },
          rejectionDetailList: lines,
        })
      }),
    // Changes the stored head in place, from '1' to '3', and leaves the lines alone.
    updateRejectionForCancel: ({ id }: { id: string }) =>
      change(id, ({ outsourceRejection }) => Object.assign(outsourceRejection, statusFields('3'))),
    deleteByIds: (ids: string[]) => {
      // One submitted document refuses the whole request before anything is removed. Unknown ids
      // pass and have no effect, and cancelled documents may be deleted.
      if (ids.some(id => findRejection(id)?.outsourceRejection.rejectionStatus === '2'))
        return refuse(400, '已提交的拒收单不能删除')
      // Empties and refills the same array, because the other replies hold on to it. The filter
      // runs before `splice` removes anything, and `Infinity` is cut down to the array's length.
      documents.splice(0, Infinity, ...documents.filter(({ outsourceRejection }) => !ids.includes(String(outsourceRejection.id))))
    },
  }
  // Adds the common path, so `queryPage` is served as `isto/web/outsourceRejection/queryPage`.
  return Object.fromEntries(Object.entries(replies).map(([ending, reply]) => [`isto/web/outsourceRejection/${ending}`, reply]))
}
