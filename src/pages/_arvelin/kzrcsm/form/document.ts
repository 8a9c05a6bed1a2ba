/*
 * Turns a new or stored document into the form that is edited, and the form back into what the
 * service is sent. On opening, the list entry fills gaps in what the document says about its
 * related order, unless the two disagree on the number. In the form, a line with the same
 * applicant as the document carries no applyBy of its own; on saving, the head's value is written
 * into every line that lacks one.
 */
import { currentUser, isSameUser } from '@/api/userInfo'
import { linesToSend, type WrittenKind } from '@/business/warehouse/documents/written'
import type { GivenTo } from '@/kit/pages/link'
import { formatDate } from '@/utils/dates'
import { isNull } from '@/utils/tool'
import { documentForm } from '../links'
import type { DocumentHead, MaterialLine, RelatedDocument, RelatedType, SourceMaterial, StoredDocument } from '../records'
import { piecemeal, type DocumentBody } from '../service'
import { lineOf } from './lines'

type Listed = GivenTo<typeof documentForm>['item']

const newHead = (): DocumentHead => {
  const { userId = '', userName = '' } = currentUser()
  return {
    relatedDocumentType: '',
    relationNo: '',
    relatedSalesNoIndex: '',
    billDate: formatDate(),
    applyBy: userId,
    applyPerson: userName,
    remark: '',
  }
}

const text = (value: unknown) => String(value ?? '')

/**
 * Leaves out the null fields, so that spreading the result over another object cannot wipe out a
 * value there.
 */
const filled = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => !isNull(value))) as Partial<Fields>

/** For what the materials of a stored document are: its list says more than the document itself, but may be older. */
export function relatedTo(document: StoredDocument, listed: Listed = {}): RelatedDocument {
  const numbers = [document.relationNo, listed.relationNo].filter(number => !isNull(number)).map(text)
  // There are two entries only if both sides have a number and these differ, as WO1 and SO1. Then
  // nothing of the list entry is used, since its type and index belong to the other number.
  const isOlder = new Set(numbers).size > 1
  // The document is spread last, so that its own values win over those of the list.
  const { relatedDocumentType, relationNo, relatedSalesNoIndex } = { ...(!isOlder && listed), ...filled(document) }
  return {
    relatedDocumentType: text(relatedDocumentType) as RelatedType | '',
    relationNo: text(relationNo),
    relatedSalesNoIndex: text(relatedSalesNoIndex),
  }
}

function writtenOf({ stockOutDetailVoList, ...stored }: StoredDocument, listed: Listed) {
  const { status, billDate, applyBy, applyPerson, remark } = stored
  const head: DocumentHead = {
    status: status ?? undefined,
    ...relatedTo(stored, listed),
    billDate: formatDate(billDate ?? null),
    applyBy: text(applyBy),
    applyPerson: text(applyPerson),
    remark: text(remark),
  }
  // A line that somebody else asks for stays his. All others follow the document.
  const lines = (stockOutDetailVoList ?? []).map(line =>
    lineOf({ ...line, applyBy: isSameUser(line.applyBy, applyBy) ? undefined : line.applyBy }),
  )
  return { head, lines, removed: [] }
}

/** Materials that are asked for in small amounts: the document takes nothing from stock, but waits for the warehouse. */
export const piecemealDocument = (listed: Listed): WrittenKind<DocumentHead, MaterialLine, SourceMaterial> => ({
  title: listed ? '编辑零星领料' : '新增零星领料',
  key: 'stockOutNo',
  by: 'row_id',
  figures: ['stockOutQuantity', 'auxiliaryQuantity', 'auxiliaryUnitCode'],
  link: documentForm,
  async open(stockOutNo) {
    if (!stockOutNo) return { head: newHead(), lines: [], removed: [] }
    const { data } = await piecemeal.getDocument({ stockOutNo })
    // An empty answer is passed on as it is, so a document that was not found does not open as a
    // new one.
    return data && writtenOf(data, listed)
  },
  lineFrom: material => lineOf(material, true),
  save({ head, lines, removed }, isDraft, stockOutNo) {
    const { relatedDocumentType, relationNo, relatedSalesNoIndex, billDate, applyBy, remark } = head
    // A line without its own applyBy follows the head even if the applicant was changed there
    // meanwhile. Removed lines are filled in the same way as kept ones.
    const ofDocument = (line: MaterialLine) => ({ ...line, relationNo, applyBy: line.applyBy || applyBy })
    const sent = linesToSend({ lines: lines.map(ofDocument), removed: removed.map(ofDocument) })
    const body: DocumentBody = {
      relatedDocumentType,
      relationNo,
      relatedSalesNoIndex,
      billDate,
      applyBy,
      remark,
      type: 'PIECEMEAL_OUT',
      status: isDraft ? 'draft' : 'todo',
    }
    // The number decides between changing and creating; the same lines go out under a different
    // field name in each.
    return stockOutNo
      ? piecemeal.update({ ...body, stockOutNo, commitType: 'PIECEMEAL_OUT', updatedStockOutDetailCommandList: sent })
      : piecemeal.create({ ...body, sourceType: 'manual_entry', createdStockOutDetailCommandList: sent })
  },
})
