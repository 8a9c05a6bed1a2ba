import { computed } from 'vue'
import { useDocumentForm } from '@/business/warehouse/documents/useDocumentForm'
import { showInputError } from '@/components/form/showInputError'
import { showLine } from '@/components/lists/showLine'
import { lookUpWithRetry } from '@/kit/notices/lookUpWithRetry'
import { askUser } from '@/kit/notices/dialog'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { waitOrRetry } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { actionQueueOf } from '@/kit/actionQueue'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { requestDocument, type GetSettings } from './document'
import { addPackages, lineOfTask, materialsOf } from './lines'
import { lineSideMaterials, materialLabels, tasksOrMaterials, tasksToPick, type RequestedItems, type Label } from './links'
import type { PickType, RequestLine, StockedItem, TaskToPick } from './records'
import { headRules, linesFault, quantityRules } from './rules'
import { requests, type TaskQuery } from './service'

/** State and actions of the form for a material request. */
export function useRequest(getSettings: GetSettings) {
  const { ask } = usePage()
  const { kind, lookups } = requestDocument(getSettings)
  const { stored, form, addMaterials, removeLine, save, useHandingIn } = useDocumentForm(kind)

  /** Query for the tasks of the selected workshop. */
  const taskQuery = (): TaskQuery => {
    const { pickType, factoryCode, workshopCode } = form.head
    return { pickType, factoryCode, workshopCode }
  }

  /** Replaces the lines with the material of the selected tasks. Returns false if the user declines or loading fails. */
  async function addTasks(tasks: TaskToPick[]) {
    if (form.lines.length && !(await askUser('所选任务的物料将替换已添加的物料，是否继续？'))) return false
    const { pickType } = form.head
    const pickedTasks = tasks.map(task => ({
      itemCode: task.productCode,
      routeCode: task.productLineCode,
      opCode: task.processCode,
      orderCode: task.orderCode,
      pickType,
      production: 1 as const,
      pickNum: task.pickNumber,
      taskId: task.productionOrderCode,
    }))
    return actionQueueOf(form).addEntry(
      async () => {
        const { data } = await lookUpWithRetry(() => requests.getBatchRouteOpMaterial(pickedTasks))
        return data?.length ? data : void showError('所选任务没有需要领用的物料')
      },
      items => (form.lines = items.map(item => lineOfTask(item, form.head))),
    )
  }

  /** Adds materials. In a request by quota they are assigned to the task of the first line. */
  function addMaterialLines(materials: StockedItem[]) {
    const [first] = form.lines
    const { orderCode, taskId, orderSaleNo, mrpNo } = first ?? {}
    const taskFields = form.head.pickType === 'quotaPick' && taskId ? { orderCode, taskId, orderSaleNo, mrpNo } : {}
    const previousCount = form.lines.length
    const line = addMaterials(materials.map(item => ({ ...item, ...taskFields })))
    if (form.lines.length < previousCount + materials.length) showError('已添加过的物料不再重复添加', { duration: 2500 })
    return showLine(line)
  }

  /** Adds scanned packages. Each one is only added once, even if it was scanned on an earlier visit of the page. */
  async function addLabels(labels: Label[]) {
    const knownCodes = form.lines.flatMap(line => line.labels ?? [])
    const newLabels = labels.filter(({ code }) => !knownCodes.includes(code))
    const lineOf = ({ itemCode }: StockedItem) => form.lines.find(line => line.itemCode === itemCode)
    let materials = materialsOf(newLabels)
    // A stored line does not contain its label codes, so it may include a package already. Once the user has confirmed that it
    // does not, its labels are known.
    const mayInclude = (line?: RequestLine) => !!line?.id && !line.labels && decimal(line.applyPickQty).gt(0)
    const doubtfulMaterials = materials.filter(item => mayInclude(lineOf(item)))
    const codes = doubtfulMaterials.map(({ itemCode }) => itemCode).join('、')
    if (codes && !(await askUser(`${codes}已有领料数量，标签可能已计入，是否继续添加？`, '提示', '继续添加', '不添加')))
      materials = materials.filter(item => !doubtfulMaterials.includes(item))
    if (newLabels.length < labels.length) showError('已添加过的标签不再重复计入', { duration: 2500 })
    const newMaterials = materials.filter(item => !lineOf(item))
    for (const material of materials) {
      const line = lineOf(material)
      if (line) addPackages(line, material)
    }
    if (!newMaterials.length) return showLine(materials.map(lineOf)[0])
    return addMaterialLines(newMaterials.map(item => ({ ...item, applyPickQty: item.labelQuantity })))
  }

  const { run: add, busy: isAdding } = useSubmit(async () => {
    const query = taskQuery()
    const { pickType, factoryCode, workshopCode } = query
    if (pickType === '5') {
      const labels = await ask(materialLabels, {})
      return labels && addLabels(labels)
    }
    if (pickType === 'billPick' && !factoryCode) return showError('请先选择工厂')
    if (pickType === 'billPick' && !workshopCode) return showError('请选择车间')
    const pages: Partial<Record<PickType, () => Promise<RequestedItems | undefined>>> = {
      billPick: () => ask(tasksToPick, { ...query, relation: 'Y' }),
      quotaPick: () => ask(tasksOrMaterials, query),
      lineEdgePick: () => ask(lineSideMaterials, { pickType }),
    }
    const selectItems = pages[pickType]
    if (!selectItems) return showError('请选择领料类型')
    const { tasks = [], materials = [] } = (await selectItems()) ?? {}
    // Materials selected together with tasks are added after them, and assigned to the task of the first line.
    if (tasks.length && !(await addTasks(tasks))) return
    if (materials.length) await addMaterialLines(materials)
  })

  /** Clears an invalid quantity and shows the fault. */
  function checkQuantity(line: RequestLine) {
    const fault = firstFailure(quantityRules(form.head.pickType), line)
    if (!fault) return
    line.applyPickQty = ''
    showInputError(fault)
  }

  const remove = async (line: RequestLine) => (await askUser('确认删除？')) && removeLine(line)

  const { handIn, busy: isSaving } = useHandingIn(async isDraft => {
    if (!(await waitForLookups(() => form))) return
    const { head, lines } = form
    if (!isDraft && head.pickType === 'quotaPick' && !(await waitOrRetry(lookups.needsTask))) return
    const fault =
      firstFailure(headRules, head) ||
      (!lines.length && '请选择物料数据') ||
      // A draft may be incomplete.
      (!isDraft && linesFault(lines, head.pickType, lookups.needsTask.data))
    if (fault) return showError(fault, { duration: 5000 })
    await save(isDraft, msg => msg || '操作成功')
  })

  const busy = computed(() => isAdding.value || isSaving.value)
  return { stored, form, lookups, busy, taskQuery, add, checkQuantity, remove, handIn }
}
