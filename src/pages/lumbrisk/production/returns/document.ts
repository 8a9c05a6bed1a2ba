/*
 * Translates between a stored production return and the form in which it is edited.
 * `productionReturn` builds the definition that `useReturn` hands to the document form: `open`
 * supplies the head and lines, `lineFrom` turns selected materials into further lines, and `save`
 * builds the command for the service. The workshop is called `supplyCode` and `supplyName` in the
 * stored record but `workshopCode` and `workshopName` in the form, so `open` and `save` must
 * rename it in opposite directions. The returned `workplaces` are the same lists that `open` loads
 * and reads.
 */
import { linesToSend, storedLine, type DraftHead, type DocumentFormKind } from '@/business/warehouse/documents/documentForm'
import { placeOfStock } from '@/business/warehouse/places'
import { callOnce } from '@/kit/callOnce'
import { formatDate } from '@/utils/dates'
import { storedNumber } from '@/utils/decimal'
import { randomLenNum } from '@/utils/tool'
import { basics } from '../basics'
import { fillWorkshop, useWorkplaces, type WorkshopHead } from '../documents/workplaces'
import { returnForm } from './links'
import type { ProductionReturn, ReturnableMaterial, ReturnLine } from './records'
import { returns } from './service'

type ReturnHead = WorkshopHead & DraftHead & Pick<ProductionReturn, 'billDate' | 'remark' | 'materialProperties'>

/**
 * Gives 0 where `storedNumber` yields null or undefined, so a quantity is never left out of a
 * line.
 */
const numberOf = (value: unknown) => storedNumber(value) ?? 0

/** Material property of a new return, which stands for material owned by the tenant. */
async function loadMaterialProperty() {
  // Uses the first property of the list and the part of its code before the first hyphen: `LB01-X`
  // becomes `LB01-IMDM-1`. Without a code, the result is undefined.
  const [first] = (await basics.queryItemPropertyList({ propertyName: '' })).data ?? []
  return first?.propertyCode ? `${first.propertyCode.split('-')[0]}-IMDM-1` : undefined
}

/** Creates a line from an issued material. Its storage place is only kept if it belongs to the factory of the return. */
function lineFrom(material: ReturnableMaterial, { factoryCode, factoryName }: WorkshopHead): ReturnLine {
  // A material of another factory passes an empty object. The resulting place is spread after the
  // material below, so it overrides the place that came with the material.
  const place = placeOfStock(material.factoryCode === factoryCode ? material : {})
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

/** Definition of the return document, with the factories and workshops that the user can select. */
export function productionReturn() {
  const workplaces = useWorkplaces()
  /** Loaded once, together with the return. Lists that fail are only requested again when the user opens them. */
  const loadWorkplaces = callOnce(() => Promise.all(Object.values(workplaces).map(list => list.ask())))
  const materialProperty = callOnce(loadMaterialProperty)

  const kind: DocumentFormKind<ReturnHead, ReturnLine, ReturnableMaterial> = {
    title: '生产退料申请',
    key: 'id',
    lineKeyField: 'sourceDetailId',
    link: returnForm,
    // Without an id, nothing is queried and the head starts from defaults. With an id that has no
    // data, the result is null instead of an empty form.
    async open(stockInId) {
      const [stored] = await Promise.all([stockInId ? returns.queryDetail({ stockInId }) : undefined, loadWorkplaces()])
      if (stored && !stored.data) return null
      const { stockInDetailExpVOList, supplyCode, supplyName, ...storedHead }: Partial<ProductionReturn> = stored?.data ?? {}
      const head: ReturnHead = {
        ...storedHead,
        factoryCode: storedHead.factoryCode ?? '',
        factoryName: storedHead.factoryName ?? '',
        workshopCode: supplyCode ?? '',
        workshopName: supplyName ?? '',
        billDate: storedHead.billDate || formatDate(),
        materialProperties: storedHead.materialProperties || (await materialProperty()),
      }
      // Changes `head` in place, and has to follow the loading of the lists above.
      fillWorkshop(head, workplaces)
      return { head, lines: (stockInDetailExpVOList ?? []).map(storedLine), removedLines: [] }
    },
    lineFrom,
    save({ head, ...lineLists }, isDraft, id) {
      const { workshopCode: supplyCode, workshopName: supplyName, ...headFields } = head
      const { factoryCode, factoryName } = head
      // Lines take over the factory and workshop of the head, whatever they held before. Line ids
      // are only kept when a stored return is saved.
      const lineToSend = (line: ReturnLine) => ({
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
      const { lines, removedLines } = lineLists
      // `create` is only used for a new draft. A new return that is submitted at once goes to
      // `update` without a `stockInId`.
      const send = id || !isDraft ? returns.update : returns.create
      return send({
        ...headFields,
        supplyCode,
        supplyName,
        stockInId: id || undefined,
        type: 'PICK_RETURN_IN',
        operateType: 'app',
        status: isDraft ? 'draft' : 'todo',
        stockInDetailCommandList: linesToSend({ lines: lines.map(lineToSend), removedLines: removedLines.map(lineToSend) }),
      })
    },
  }
  return { kind, workplaces }
}
