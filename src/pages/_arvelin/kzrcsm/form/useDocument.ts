/*
 * Keeps one document's form while it is filled in: choices made on other pages and scans bring in
 * orders and materials, and handing in checks the lines before they are saved. All of these share
 * the form from useWrittenDocument, so lines are compared once an answer has come, when the form
 * may have changed. A scan looks for the material number alone, while choosing goes by
 * isSameStock.
 */
import { materialOn } from '@/business/warehouse/documents/materialOn'
import { useWrittenDocument } from '@/business/warehouse/documents/useWrittenDocument'
import { sacAddMarterial } from '@/business/warehouse/validItems'
import { showLine } from '@/components/lists/showLine'
import { usePdaScan } from '@/kit/device'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'
import { isSameId } from '@/utils/tool'
import { documentForm, materialChoice, salesLineChoice, workOrderChoice } from '../links'
import type { MaterialLine, RelatedType } from '../records'
import { piecemealDocument } from './document'
import { firstFaultyLine, isSameStock, lineOf } from './lines'

/** What is asked for in small amounts, while it is written. */
export function useDocument() {
  const { query, ask } = usePage(documentForm)
  const kind = piecemealDocument(query.item)
  const { stored, form, isOpen, addMaterials, removeLine, save, useHandingIn } = useWrittenDocument(kind)

  /** The number of an order is none of a work order. */
  function chooseType(relatedDocumentType: RelatedType) {
    // Choosing the same type again must keep the number that was already picked.
    if (relatedDocumentType === form.head.relatedDocumentType) return
    Object.assign(form.head, { relatedDocumentType, relationNo: '', relatedSalesNoIndex: '' })
  }

  async function chooseRelated() {
    const { head } = form
    if (!head.relatedDocumentType) return refuse('请选择关联单据类型')
    if (head.relatedDocumentType === '0') {
      const line = await ask(salesLineChoice, {})
      // Leaving the choice without an answer keeps the former order. The index is made a string,
      // as the head holds it, and a missing one becomes empty.
      if (line) Object.assign(head, { relationNo: line.omOrder, relatedSalesNoIndex: String(line.omProductindex ?? '') })
    } else {
      const order = await ask(workOrderChoice, {})
      // A work order has no line index, so one left from a sales order is cleared.
      if (order) Object.assign(head, { relationNo: order.orderCode, relatedSalesNoIndex: '' })
    }
  }

  /** The same material may be taken from several places, but only once from each. */
  async function chooseMaterials() {
    const chosen = await ask(materialChoice, {})
    if (!chosen?.length) return
    const listed = (line: MaterialLine) => form.lines.find(known => isSameStock(known, line))
    const added = chosen.filter(item => !listed(lineOf(item)))
    // This does not end the choice: of three materials with one already listed, the other two are
    // still added.
    if (added.length < chosen.length) refuse('已添加过的物料不再重复添加', { duration: 2500 })
    // If addMaterials gives no line to show, the listed one that matches the first choice is shown
    // instead.
    await showLine(addMaterials(added) ?? listed(lineOf(chosen[0])))
  }

  const lineWith = (code: string) => form.lines.find(({ materialNo }) => isSameId(materialNo, code))
  function refuseAt(text: string, line?: MaterialLine) {
    refuse(text, { duration: 2500 })
    void showLine(line)
  }

  const { handIn, busy } = useHandingIn(async isDraft => {
    // The form has to settle before its lines are read; if it does not, nothing is checked or
    // saved.
    if (!(await settled(() => form))) return
    if (!form.lines.length) return refuse('请选择物料数据')
    const faulty = firstFaultyLine(form.lines)
    if (faulty) return refuseAt(faulty.fault, faulty.line)
    await save(isDraft, msg => msg || (isDraft ? '保存成功' : '提交成功'))
  })

  const scan = usePdaScan(
    async code => {
      const materialNo = materialOn(code)
      if (!materialNo) return refuseAt('不能识别此二维码')
      // Refusing here saves a question to the service for a material that is already in the form.
      if (lineWith(materialNo)) return refuseAt('该物料已存在', lineWith(materialNo))
      await turnsOf(form).add(
        async () => {
          const { code: answer, data, msg } = await sacAddMarterial({ materialNo })
          // The scanned number stands in when the answer has no itemCode, so that the line can
          // still be found by it.
          if (answer === 200 && data) return { found: { ...data, itemCode: data.itemCode || materialNo }, msg }
          // With an answer of 200 but no data, the service's own message is passed over, since it
          // would not explain the refusal.
          return void refuse((answer !== 200 && msg) || '该物料不存在或者被禁用', { duration: 2500 })
        },
        ({ found, msg }) => {
          // It may have been scanned twice before the first answer came.
          const known = lineWith(lineOf(found).materialNo)
          if (known) return refuseAt('该物料已存在', known)
          toast(msg || '添加成功')
          void showLine(addMaterials([found]))
        },
      )
    },
    () => !!stored.data && isOpen.value,
    () => busy.value,
  )

  return { title: kind.title, stored, form, chooseType, chooseRelated, chooseMaterials, scan, removeLine, handIn, busy }
}
