/*
 * Translates piecemeal requests between the stored form of the service and the form that the user
 * edits. Opening yields either an empty head with the current user as applicant, or a stored
 * request completed from its list entry. Saving goes the other way: the fields of the head are
 * copied into the lines, and the result is sent as an update or a creation. Identifiers are turned
 * into text on the way in, since stored values may be numbers or null.
 */
import { currentUser, isSameUser } from '@/api/userInfo'
import { linesToSend, type DocumentFormKind } from '@/business/warehouse/documents/documentForm'
import type { LinkFields } from '@/kit/pages/link'
import { formatDate } from '@/utils/dates'
import { isNull } from '@/utils/tool'
import { documentForm } from '../links'
import type { DocumentHead, MaterialLine, RelatedDocument, RelatedType, SourceMaterial, StoredDocument } from '../records'
import { piecemeal, type DocumentBody } from '../service'
import { lineOf } from './lines'

type ListedItem = LinkFields<typeof documentForm>['item']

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
 * Leaves out fields without a value, so that spreading the result over another object cannot
 * overwrite a known value with an empty one.
 */
const filledFields = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => !isNull(value))) as Partial<Fields>

/**
 * Document for which the materials of a stored request are issued. The list has more of its fields than the request itself, but
 * may be outdated.
 */
export function relatedTo(storedDocument: StoredDocument, listedItem: ListedItem = {}): RelatedDocument {
  // Compared as text, so 12 and '12' are the same number. If just one side has a number, nothing
  // contradicts the list entry and it is used. With 'SO1' in the list and 'WO1' in the request,
  // two numbers remain and the whole entry is ignored, including its type.
  const numbers = [storedDocument.relationNo, listedItem.relationNo].filter(number => !isNull(number)).map(text)
  const isOutdated = new Set(numbers).size > 1
  const { relatedDocumentType, relationNo, relatedSalesNoIndex } = {
    ...(!isOutdated && listedItem),
    ...filledFields(storedDocument),
  }
  return {
    relatedDocumentType: text(relatedDocumentType) as RelatedType | '',
    relationNo: text(relationNo),
    relatedSalesNoIndex: text(relatedSalesNoIndex),
  }
}

function formOf({ stockOutDetailVoList, ...stored }: StoredDocument, listedItem: ListedItem) {
  const { status, billDate, applyBy, applyPerson, remark } = stored
  const head: DocumentHead = {
    status: status ?? undefined,
    ...relatedTo(stored, listedItem),
    billDate: formatDate(billDate ?? null),
    applyBy: text(applyBy),
    applyPerson: text(applyPerson),
    remark: text(remark),
  }
  // Lines that somebody else has requested keep their applicant. All others have that of the document.
  const lines = (stockOutDetailVoList ?? []).map(line =>
    lineOf({ ...line, applyBy: isSameUser(line.applyBy, applyBy) ? undefined : line.applyBy }),
  )
  return { head, lines, removedLines: [] }
}

/** Describes the form of piecemeal requests. A request takes nothing from stock, but waits for the warehouse. */
export const piecemealDocument = (listedItem: ListedItem): DocumentFormKind<DocumentHead, MaterialLine, SourceMaterial> => ({
  title: listedItem ? '编辑零星领料' : '新增零星领料',
  key: 'stockOutNo',
  lineKeyField: 'row_id',
  figures: ['stockOutQuantity', 'auxiliaryQuantity', 'auxiliaryUnitCode'],
  link: documentForm,
  async open(stockOutNo) {
    if (!stockOutNo) return { head: newHead(), lines: [], removedLines: [] }
    const { data } = await piecemeal.getDocument({ stockOutNo })
    return data && formOf(data, listedItem)
  },
  lineFrom: material => lineOf(material, true),
  save({ head, lines, removedLines }, isDraft, stockOutNo) {
    const { relatedDocumentType, relationNo, relatedSalesNoIndex, billDate, applyBy, remark } = head
    // Lines take the document number of the head, even if it was changed after they were stored.
    // Their own applicant is kept if `formOf` left one; otherwise the head's applicant is filled
    // in. Removed lines go through the same step.
    const withDocumentFields = (line: MaterialLine) => ({ ...line, relationNo, applyBy: line.applyBy || applyBy })
    const requestLines = linesToSend({ lines: lines.map(withDocumentFields), removedLines: removedLines.map(withDocumentFields) })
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
    // The number decides between the two calls, which expect the lines under different names. A
    // new request has no number yet, so the body of a creation carries none.
    return stockOutNo
      ? piecemeal.update({ ...body, stockOutNo, commitType: 'PIECEMEAL_OUT', updatedStockOutDetailCommandList: requestLines })
      : piecemeal.create({ ...body, sourceType: 'manual_entry', createdStockOutDetailCommandList: requestLines })
  },
})
