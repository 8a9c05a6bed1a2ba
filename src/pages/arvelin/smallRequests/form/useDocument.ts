/*
 * Holds the state of the request form and the actions of its page. Materials enter the form either
 * from a choice page or by scanning, and both ways check for duplicates before calling
 * `addMaterials`. Scans are answered by the service through a queue, so the check is repeated when
 * an answer arrives. Handing in waits for open lookups, validates the lines and then saves.
 */
import { scannedMaterialNo } from '@/business/warehouse/documents/scannedMaterialNo'
import { useDocumentForm } from '@/business/warehouse/documents/useDocumentForm'
import { sacAddMarterial } from '@/business/warehouse/validItems'
import { showLine } from '@/components/lists/showLine'
import { usePdaScan } from '@/kit/device'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'
import { isSameId } from '@/utils/tool'
import { documentForm, materialChoice, salesLineChoice, workOrderChoice } from '../links'
import type { MaterialLine, RelatedType } from '../records'
import { piecemealDocument } from './document'
import { firstFaultyLine, isSameStock, lineOf } from './lines'

/** State of the form of a piecemeal request. */
export function useDocument() {
  const { query, ask } = usePage(documentForm)
  const kind = piecemealDocument(query.item)
  const { stored, form, isOpen, addMaterials, removeLine, save, useHandingIn } = useDocumentForm(kind)

  /** Sets the type of the related document, and clears its number, which belongs to the previous type. */
  function chooseType(relatedDocumentType: RelatedType) {
    // Choosing the current type again must not clear the number that was already chosen.
    if (relatedDocumentType === form.head.relatedDocumentType) return
    Object.assign(form.head, { relatedDocumentType, relationNo: '', relatedSalesNoIndex: '' })
  }

  async function chooseRelated() {
    const { head } = form
    if (!head.relatedDocumentType) return showError('请选择关联单据类型')
    // A sales order is identified by its number and line, a work order by its number alone. The
    // line is therefore emptied for a work order, so that none is left from before. Leaving the
    // page without a choice changes nothing.
    if (head.relatedDocumentType === '0') {
      const line = await ask(salesLineChoice, {})
      if (line) Object.assign(head, { relationNo: line.omOrder, relatedSalesNoIndex: String(line.omProductindex ?? '') })
    } else {
      const order = await ask(workOrderChoice, {})
      if (order) Object.assign(head, { relationNo: order.orderCode, relatedSalesNoIndex: '' })
    }
  }

  /** Adds chosen materials. A material can be listed for several places, but only once for each of them. */
  async function chooseMaterials() {
    const materials = await ask(materialChoice, {})
    if (!materials?.length) return
    // Compares finished lines, since a chosen material may use other field names or carry its
    // place under scan fields.
    const findListed = (line: MaterialLine) => form.lines.find(other => isSameStock(other, line))
    const newMaterials = materials.filter(item => !findListed(lineOf(item)))
    if (newMaterials.length < materials.length) showError('已添加过的物料不再重复添加', { duration: 2500 })
    // If no line was added, the existing line of the first chosen material is shown instead.
    await showLine(addMaterials(newMaterials) ?? findListed(lineOf(materials[0])))
  }

  // Looks at the material number alone, whatever the place. A scan is thus refused even if the
  // listed line takes the material from another place, which `chooseMaterials` would allow.
  const lineWith = (code: string) => form.lines.find(({ materialNo }) => isSameId(materialNo, code))
  function refuseAt(text: string, line?: MaterialLine) {
    showError(text, { duration: 2500 })
    void showLine(line)
  }

  const { handIn, busy } = useHandingIn(async isDraft => {
    if (!(await waitForLookups(() => form))) return
    if (!form.lines.length) return showError('请选择物料数据')
    const faulty = firstFaultyLine(form.lines)
    if (faulty) return refuseAt(faulty.fault, faulty.line)
    await save(isDraft, msg => msg || (isDraft ? '保存成功' : '提交成功'))
  })

  const scan = usePdaScan(
    async code => {
      const materialNo = scannedMaterialNo(code)
      if (!materialNo) return refuseAt('不能识别此二维码')
      // Refusing a listed material here saves a request to the service.
      if (lineWith(materialNo)) return refuseAt('该物料已存在', lineWith(materialNo))
      await actionQueueOf(form).addEntry(
        async () => {
          const { code: replyCode, data, msg } = await sacAddMarterial({ materialNo })
          // The scanned number is filled in if the answer lacks one, so that the line can still be
          // identified by `lineWith`.
          if (replyCode === 200 && data) return { material: { ...data, itemCode: data.itemCode || materialNo }, msg }
          // The message of the service is shown just for a failing code. A successful answer
          // without data gets the general text, since its message might report success.
          return void showError((replyCode !== 200 && msg) || '该物料不存在或者被禁用', { duration: 2500 })
        },
        ({ material, msg }) => {
          // The material may have been scanned twice before the first answer arrived.
          const listedLine = lineWith(lineOf(material).materialNo)
          if (listedLine) return refuseAt('该物料已存在', listedLine)
          toast(msg || '添加成功')
          void showLine(addMaterials([material]))
        },
      )
    },
    () => !!stored.data && isOpen.value,
    () => busy.value,
  )

  return { title: kind.title, stored, form, chooseType, chooseRelated, chooseMaterials, scan, removeLine, handIn, busy }
}
