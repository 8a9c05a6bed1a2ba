/*
 * Fills in a workshop's request for material, checks it and sends it. `add` opens a selection page
 * that depends on `pickType`, and what comes back goes through `takeTasks`, `takeMaterials` or
 * `takeLabels` into `form.lines`, which they share: tasks replace the lines, while materials and
 * labels extend them or raise a quantity. Handing in waits for the form to settle, checks head and
 * lines, and saves only when no fault is found. Adding and saving report themselves as one `busy`
 * state.
 */
import { computed } from 'vue'
import { useWrittenDocument } from '@/business/warehouse/documents/useWrittenDocument'
import { refuseTyped } from '@/components/form/refuseTyped'
import { showLine } from '@/components/lists/showLine'
import { askAgain } from '@/kit/notices/askAgain'
import { askUser } from '@/kit/notices/dialog'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { untilAnswered } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { turnsOf } from '@/kit/turns'
import { decimal } from '@/utils/decimal'
import { firstFailure } from '@/utils/rules'
import { writtenRequest, type GetSettings } from './document'
import { addPackages, lineOfTask, materialsOf } from './lines'
import { lineSideMaterials, materialLabels, tasksOrMaterials, tasksToPick, type Chosen, type Label } from './links'
import type { PickType, RequestLine, StockedItem, TaskToPick } from './records'
import { headRules, linesFault, quantityRules } from './rules'
import { requests, type TaskQuestion } from './service'

/** What a workshop asks the warehouse for: what is entered of it. */
export function useRequest(getSettings: GetSettings) {
  const { ask } = usePage()
  const { kind, known } = writtenRequest(getSettings)
  const { stored, form, addMaterials, removeLine, save, useHandingIn } = useWrittenDocument(kind)

  /** Whose tasks there are to choose from. */
  const ofWorkshop = (): TaskQuestion => {
    const { pickType, factoryCode, workshopCode } = form.head
    return { pickType, factoryCode, workshopCode }
  }

  /** The material of tasks takes the place of what is listed. Says whether it does. */
  async function takeTasks(tasks: TaskToPick[]) {
    // An empty list is replaced without a question. A refusal returns false, which makes `add`
    // drop the materials chosen beside the tasks as well.
    if (form.lines.length && !(await askUser('所选任务的物料将替换已添加的物料，是否继续？'))) return false
    const { pickType } = form.head
    const asked = tasks.map(task => ({
      itemCode: task.productCode,
      routeCode: task.productLineCode,
      opCode: task.processCode,
      orderCode: task.orderCode,
      pickType,
      production: 1 as const,
      pickNum: task.pickNumber,
      taskId: task.productionOrderCode,
    }))
    return turnsOf(form).add(
      async () => {
        const { data } = await askAgain(() => requests.getBatchRouteOpMaterial(asked))
        // `void` turns the notice into undefined, so an answer without rows never looks like a
        // list to put in place of the present lines.
        return data?.length ? data : void refuse('所选任务没有需要领用的物料')
      },
      items => (form.lines = items.map(item => lineOfTask(item, form.head))),
    )
  }

  /** What is added to the material of a task is for the same one. */
  function takeMaterials(materials: StockedItem[]) {
    const [first] = form.lines
    const { orderCode, taskId, orderSaleNo, mrpNo } = first ?? {}
    // Under `quotaPick`, the four task fields come from the first line and are spread after the
    // item's own, so they win. If the first line has no `taskId`, or the type is another, the
    // items stay as they were chosen.
    const work = form.head.pickType === 'quotaPick' && taskId ? { orderCode, taskId, orderSaleNo, mrpNo } : {}
    const before = form.lines.length
    const line = addMaterials(materials.map(item => ({ ...item, ...work })))
    // The number of lines tells whether some were left out: with 2 lines before and 3 materials
    // given, 4 lines afterwards are fewer than 5, so the user is told.
    if (form.lines.length < before + materials.length) refuse('已添加过的物料不再重复添加', { duration: 2500 })
    return showLine(line)
  }

  /** Each package counts once, also when its label was scanned on an earlier visit. */
  async function takeLabels(labels: Label[]) {
    // Lines without `labels` contribute no codes here, which is why stored lines need the question
    // further down.
    const counted = form.lines.flatMap(line => line.labels ?? [])
    const others = labels.filter(({ code }) => !counted.includes(code))
    const isListed = ({ itemCode }: StockedItem) => form.lines.find(line => line.itemCode === itemCode)
    let materials = materialsOf(others)
    // A stored line does not say of which packages it is made. Once the user has added some, he knows that it has none of the others.
    const mayHave = (line?: RequestLine) => !!line?.id && !line.labels && decimal(line.applyPickQty).gt(0)
    // Doubtful is a material whose listed line is stored, has a quantity above 0 and carries no
    // labels yet: its quantity may already include the scanned packages.
    const doubtful = materials.filter(item => mayHave(isListed(item)))
    const codes = doubtful.map(({ itemCode }) => itemCode).join('、')
    // Declining drops only the doubtful materials; the others are still added. Without doubtful
    // ones `codes` is empty and no question appears.
    if (codes && !(await askUser(`${codes}已有领料数量，标签可能已计入，是否继续添加？`, '提示', '继续添加', '不添加')))
      materials = materials.filter(item => !doubtful.includes(item))
    if (others.length < labels.length) refuse('已添加过的标签不再重复计入', { duration: 2500 })
    // Materials with a line already only gain packages on it in the loop below; the ones collected
    // here need a line of their own.
    const added = materials.filter(item => !isListed(item))
    for (const material of materials) {
      const line = isListed(material)
      if (line) addPackages(line, material)
    }
    // When every label was counted before, or all materials were declined, `materials` is empty
    // and there is no line to show.
    if (!added.length) return showLine(materials.map(isListed)[0])
    // A new line starts with the quantity of its labels as the quantity applied for.
    return takeMaterials(added.map(item => ({ ...item, applyPickQty: item.labelQuantity })))
  }

  const { run: add, busy: isAdding } = useSubmit(async () => {
    const asked = ofWorkshop()
    const { pickType, factoryCode, workshopCode } = asked
    // Labels do not depend on factory or workshop, so this type leaves before those are checked. A
    // page closed without an answer adds nothing.
    if (pickType === '5') {
      const labels = await ask(materialLabels, {})
      return labels && takeLabels(labels)
    }
    // Only `billPick` insists on both places, and the factory is asked for first.
    if (pickType === 'billPick' && !factoryCode) return refuse('请先选择工厂')
    if (pickType === 'billPick' && !workshopCode) return refuse('请选择车间')
    // A type without an entry here, such as one not chosen yet, ends in the refusal below. Each
    // entry is a function, so no page opens until one is picked.
    const ways: Partial<Record<PickType, () => Promise<Chosen | undefined>>> = {
      billPick: () => ask(tasksToPick, { ...asked, relation: 'Y' }),
      quotaPick: () => ask(tasksOrMaterials, asked),
      lineEdgePick: () => ask(lineSideMaterials, { pickType }),
    }
    const choose = ways[pickType]
    if (!choose) return refuse('请选择领料类型')
    const { tasks = [], materials = [] } = (await choose()) ?? {}
    // What was chosen beside tasks is for them.
    if (tasks.length && !(await takeTasks(tasks))) return
    // This has to follow `takeTasks`: `takeMaterials` reads the task from the first line, which
    // exists only once the material of the tasks is listed.
    if (materials.length) await takeMaterials(materials)
  })

  /** What cannot be issued must not look as if it were asked for. */
  function checkQuantity(line: RequestLine) {
    // The rules depend on the type, so the same quantity may pass for one and fail for another. On
    // a failure the quantity is emptied and the reason shown.
    const fault = firstFailure(quantityRules(form.head.pickType), line)
    if (!fault) return
    line.applyPickQty = ''
    refuseTyped(fault)
  }

  const remove = async (line: RequestLine) => (await askUser('确认删除？')) && removeLine(line)

  const { handIn, busy: isSaving } = useHandingIn(async isDraft => {
    if (!(await settled(() => form))) return
    const { head, lines } = form
    // Whether a task is needed matters only when a `quotaPick` is really handed in, so a draft
    // does not wait for that answer.
    if (!isDraft && head.pickType === 'quotaPick' && !(await untilAnswered(known.needsTask))) return
    // The first fault found wins: head, then missing lines, then the lines themselves. A draft
    // skips only the last check, so it too needs a valid head and at least one line.
    const fault =
      firstFailure(headRules, head) ||
      (!lines.length && '请选择物料数据') ||
      // A draft may leave something open.
      (!isDraft && linesFault(lines, head.pickType, known.needsTask.data))
    if (fault) return refuse(fault, { duration: 5000 })
    await save(isDraft, msg => msg || '操作成功')
  })

  const busy = computed(() => isAdding.value || isSaving.value)
  return { stored, form, known, busy, ofWorkshop, add, checkQuantity, remove, handIn }
}
