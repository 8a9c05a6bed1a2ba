/*
 * Describes a production return to the shared code for written documents: how it is opened, how
 * issued material becomes a line, and how it is saved. The backend's `supplyCode` and `supplyName`
 * are the workshop of the head; `open` renames them one way and `save` the other. Lines take
 * factory and workshop from the head again on saving, so the head decides.
 */
import { linesToSend, storedLine, type WrittenHead, type WrittenKind } from '@/business/warehouse/documents/written'
import { placeOfStock } from '@/business/warehouse/places'
import { begunOnce } from '@/kit/begunOnce'
import { formatDate } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import { basics } from '../basics'
import { proposeWorkshop, useWorkplaces, type WorkshopHead } from '../documents/workplaces'
import { returnForm } from './links'
import type { ProductionReturn, ReturnableMaterial, ReturnLine } from './records'
import { returns } from './service'

type ReturnHead = WorkshopHead & WrittenHead & Pick<ProductionReturn, 'billDate' | 'remark' | 'materialProperties'>

/**
 * A quantity that yields no number counts as 0, so the amounts sent are always filled.
 */
const numberOf = (value: unknown) => storedNumber(value) ?? 0

/** A new return books the tenant's own material. */
async function ownMaterial() {
  // Only the first property counts, and of its code only what stands before the first hyphen:
  // "AB-7-2" gives "AB-IMDM-1". Without a code the result is undefined.
  const [first] = (await basics.queryItemPropertyList({ propertyName: '' })).data ?? []
  return first?.propertyCode ? `${first.propertyCode.split('-')[0]}-IMDM-1` : undefined
}

/** The line belongs to the factory and the workshop of its return, whatever is chosen there later. */
function lineFrom(material: ReturnableMaterial, { factoryCode, factoryName }: WorkshopHead): ReturnLine {
  // The place where the stock lay is proposed only if it is in the factory of the return. Material
  // from factory A in a return for factory B starts from an empty object instead.
  const place = placeOfStock(material.factoryCode === factoryCode ? material : {})
  // The order matters: place and factory are spread over the material's own, and `id` is cleared
  // so that the material's id is not taken for that of a stored line.
  return {
    ...material,
    ...place,
    factoryCode,
    factoryName,
    row_id: randomLenNum(5, true),
    id: undefined,
    sourceBillNo: material.stockOutNo,
    sourceBillId: material.stockOutId,
    sourceDetailId: material.stockOutDetailId,
    ableApplyQuantity: numberOf(material.ableReturnQuantity),
    auxiliaryAbleApplyQuantity: numberOf(material.auxiliaryAbleReturnQuantity),
    applyQuantity: '',
  }
}

/** The return that is written, with the factories and workshops for which the user may write one. */
export function productionReturn() {
  const workplaces = useWorkplaces()
  /** With the first look at the return, which does without what did not come until the user needs it. */
  const askWorkplaces = begunOnce(() => Promise.all(Object.values(workplaces).map(list => list.ask())))
  // Asked for only when a return has no `materialProperties` of its own, so opening a stored one
  // that has them does not wait for it.
  const knownMaterial = begunOnce(ownMaterial)

  const kind: WrittenKind<ReturnHead, ReturnLine, ReturnableMaterial> = {
    title: '生产退料申请',
    key: 'id',
    by: 'sourceDetailId',
    link: returnForm,
    // Without an id this starts a new return with no lines. With an id that finds nothing it gives
    // null, which keeps a missing return apart from a new one.
    async open(stockInId) {
      const [stored] = await Promise.all([stockInId ? returns.queryDetail({ stockInId }) : undefined, askWorkplaces()])
      if (stored && !stored.data) return null
      const { stockInDetailExpVOList, supplyCode, supplyName, ...known }: Partial<ProductionReturn> = stored?.data ?? {}
      const head: ReturnHead = {
        ...known,
        factoryCode: known.factoryCode ?? '',
        factoryName: known.factoryName ?? '',
        workshopCode: supplyCode ?? '',
        workshopName: supplyName ?? '',
        billDate: known.billDate || formatDate(),
        materialProperties: known.materialProperties || (await knownMaterial()),
      }
      // The head must be complete by now, since the proposal works on its factory and workshop
      // fields.
      proposeWorkshop(head, workplaces)
      return { head, lines: (stockInDetailExpVOList ?? []).map(storedLine), removed: [] }
    },
    lineFrom,
    save({ head, ...written }, isDraft, id) {
      const { workshopCode: supplyCode, workshopName: supplyName, ...others } = head
      const { factoryCode, factoryName } = head
      // Applies to kept and removed lines alike. On a return that was never stored, the line id is
      // sent as null; afterwards the line keeps its own.
      const completed = (line: ReturnLine) => ({
        ...line,
        id: id ? line.id : null,
        factoryCode,
        factoryName,
        supplyCode,
        supplyName,
        deleted: false,
        applyQuantity: numberOf(line.applyQuantity),
        ableApplyQuantity: numberOf(line.ableApplyQuantity),
      })
      const { lines, removed } = written
      // Only a new draft is created: a new return handed in at once goes to `update`, as does
      // anything with an id.
      const send = id || !isDraft ? returns.update : returns.create
      return send({
        ...others,
        supplyCode,
        supplyName,
        stockInId: id || undefined,
        type: 'PICK_RETURN_IN',
        operateType: 'app',
        status: isDraft ? 'draft' : 'todo',
        stockInDetailCommandList: linesToSend({ lines: lines.map(completed), removed: removed.map(completed) }),
      })
    },
  }
  return { kind, workplaces }
}
