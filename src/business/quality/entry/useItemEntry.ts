import { computed, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { backgroundCall, type ApiResponse } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import { hasValue } from '@/utils/judgeValue'
import { isBad, judge, resultOf } from '../items/samples'
import { useDefectChoice } from '../items/useDefectChoice'
import { createChangeCheck } from '../changeCheck'
import {
  inShownOrder,
  contentOf,
  countsOf,
  mergeInput,
  missingEntry,
  type Content,
  type EntryFault,
  type EntryRow,
  type EntryStep,
} from './steps'

/** Loads and saves the steps of an inspection. */
export interface EntrySource<Task, Step extends EntryStep, Mode> {
  /** Called again after each step, since the answer also holds the progress of the inspection. */
  load(mode: Mode, requestOptions?: typeof backgroundCall): Promise<{ task: Task; steps: Step[] } | null | undefined>
  save(step: Step): Promise<ApiResponse>
  faultOf(step: Step): EntryFault
  /** Formats a value, if the service accepts fewer decimal places than users type. */
  formatValue?(value: string, item: Step['rows'][number]['item']): string
  /** Defects that the user can pick for a row, by check type. */
  defectsOf(checkType: string): Promise<Option[] | undefined>
  /** Picks a defect in another way than from a list of `defectsOf`. */
  pickDefect?(): Promise<Partial<EntryRow['sample']> | undefined>
  /** Called if there is nothing to inspect. */
  leaveEmpty(): unknown
}

/**
 * Leads an inspector from step to step. Each step is saved before the next one is shown. The list of steps also opens any other
 * step, and unsaved input is kept until the inspector returns to it. `Mode`: what the steps depend on, such as whether they are
 * items or samples.
 */
export function useItemEntry<Task, Step extends EntryStep, Mode = void>(source: EntrySource<Task, Step, Mode>) {
  const task = ref() as Ref<Task | undefined>
  const steps = ref([]) as Ref<Step[]>
  const currentId = ref('')
  const at = computed(() =>
    Math.max(
      0,
      steps.value.findIndex(({ id }) => id === currentId.value),
    ),
  )
  const step = computed<Step | undefined>(() => steps.value[at.value])

  /** Values of each step that the service has. */
  const storedContents = shallowReactive(new Map<string, Content>())
  const isChanged = (entryStep: Step) => !isAlike(contentOf(entryStep), storedContents.get(entryStep.id))
  const unsavedSteps = computed(() => steps.value.filter(isChanged))
  useUnsaved(() => unsavedSteps.value.length > 0)

  /** Steps that a colleague has changed since the inspector began to edit them. */
  const changedByOthers = new Set<string>()
  /** Takes over loaded steps. User input is kept, and all steps and rows keep their order. */
  function takeOver(reply: { task: Task; steps: Step[] }) {
    reply.steps.sort(inShownOrder(steps.value, ({ id }) => id))
    for (const loadedStep of reply.steps) {
      const shownStep = steps.value.find(({ id }) => id === loadedStep.id)
      const shownRows = shownStep?.rows ?? []
      loadedStep.rows.sort(inShownOrder(shownRows, ({ sample }) => sample.id))
      const loadedContent = contentOf(loadedStep)
      const storedContent = storedContents.get(loadedStep.id)
      if (
        shownStep &&
        storedContent &&
        isChanged(shownStep) &&
        !isAlike(loadedContent, storedContent) &&
        !isAlike(loadedContent, contentOf(shownStep))
      )
        changedByOthers.add(loadedStep.id)
      mergeInput(loadedStep.rows, shownRows, storedContent)
      storedContents.set(loadedStep.id, loadedContent)
    }
    task.value = reply.task
    steps.value = reply.steps
    if (!reply.steps.length) source.leaveEmpty()
  }
  /** Reloads the progress while the inspector continues. */
  const progress = useReply<{ task: Task; steps: Step[] } | null, Parameters<typeof source.load>>(
    question => source.load(...question),
    null,
    takeOver,
  )
  /** Loads the steps when the page opens, or when the mode changes. */
  const initialReply = useReply<{ task: Task; steps: Step[] } | null, Mode>(source.load, null, reply => {
    // An older request would bring back steps that have been replaced.
    progress.reset()
    takeOver(reply)
  })
  const mode = ref() as Ref<Mode>
  function open(newMode: Mode) {
    mode.value = newMode
    progress.reset()
    storedContents.clear()
    changedByOthers.clear()
    steps.value = []
    currentId.value = ''
    return changeCheck.track(initialReply.ask(newMode))
  }
  /** Reloads the steps. False if that fails; the user has then been told. */
  const refresh = () => changeCheck.track(progress.ask([mode.value]))
  const changeCheck = createChangeCheck(() => progress.ask([mode.value, backgroundCall]))
  watch(() => step.value?.rows, changeCheck.prefetch, { deep: true })
  // Colleagues may have continued while the phone was asleep.
  usePage().onShow(() => initialReply.state === 'answered' && refresh())

  /** Whether the step can be saved: no colleague has changed it unseen. */
  async function reloadAndCompare() {
    if (!step.value || !isChanged(step.value)) return true
    const { id } = step.value
    return ((await changeCheck.isUnchanged()) || (await refresh())) && !changedByOthers.delete(id)
  }
  Object.assign(initialReply, { reloadAndCompare })

  const formatValue = (value: string, { item }: EntryRow) =>
    value && source.formatValue ? source.formatValue(value, item) : value
  /** Samples with a value that was typed here. Only these are formatted. */
  const typedSamples = new WeakSet<EntryRow['sample']>()
  function measure(row: EntryRow, value: string) {
    typedSamples.add(row.sample)
    row.sample.checkoutValue = value
    judge(row.sample, resultOf(formatValue(value, row), row.item))
  }
  /** Formats a value after the user has finished typing, so that it is shown as it will be saved. */
  function formatRow(row: EntryRow) {
    if (typedSamples.has(row.sample)) row.sample.checkoutValue = formatValue(String(row.sample.checkoutValue ?? ''), row)
  }
  /** Fault of a value that the user has finished typing. */
  const faultIn = (row: EntryRow) =>
    hasValue(row.sample.checkoutValue) ? source.faultOf({ ...step.value!, rows: [row] })?.fault : undefined
  const defects = useDefectChoice(source.defectsOf, '缺陷名称')
  async function chooseDefect(row: EntryRow) {
    const { id, rows } = step.value!
    const place = rows.indexOf(row)
    // The steps may be reloaded in the meantime.
    const currentSample = () => (step.value?.id === id ? step.value.rows[place]?.sample : undefined)
    const isStillNeeded = () => !!currentSample() && isBad(currentSample()!)
    const defect = await (source.pickDefect?.() ?? defects.choose(row.sample, row.item.checkType, isStillNeeded))
    if (isStillNeeded()) Object.assign(currentSample()!, defect)
  }

  /** Row that has to be corrected. */
  const faultyRow = shallowRef<{ row: number }>()
  /** Saves the current step. False if a row has to be corrected first. */
  async function save({ isQuiet = false } = {}) {
    const savedStep = step.value!
    savedStep.rows.forEach(formatRow)
    const problem = source.faultOf(savedStep)
    if (problem) {
      showError(problem.fault)
      faultyRow.value = { row: savedStep.rows.indexOf(problem.row) }
      return false
    }
    // An unchanged step is not sent, since a colleague may have inspected it in the meantime. Exception: its values are complete,
    // but the service has no result yet.
    if (!isChanged(savedStep) && (savedStep.isDone || missingEntry(savedStep))) return true
    const content = contentOf(savedStep)
    const { msg } = await source.save(savedStep)
    storedContents.set(savedStep.id, content)
    // Short, since the toast covers the next rows.
    if (!isQuiet) toast(msg || '保存成功', { icon: 'success', duration: 800 })
    return true
  }

  /** Id of the step that "下一项" has opened. */
  const openedByNext = ref('')
  /** Saves the current step and opens the next one. The last step is followed by the first. */
  const { run: goToNext, busy: isGoingToNext } = useSubmit(
    async () => {
      // Waits for an open defect picker, since its choice is sent too.
      if (!(await waitForLookups()) || !(await save())) return
      currentId.value = steps.value[(at.value + 1) % steps.value.length].id
      openedByNext.value = currentId.value
      void refresh()
    },
    [],
    [initialReply],
  )

  /**
   * Saves the current step and reloads the progress. False if something has to be done before the inspection can be submitted.
   */
  async function finish() {
    if (!(await waitForLookups()) || !(await save()) || !(await refresh())) return false
    if (!unsavedSteps.value.length) return true
    currentId.value = unsavedSteps.value[0].id
    showError('该项有内容还没有保存，请先保存')
    return false
  }

  return {
    task,
    steps,
    step,
    at,
    reply: initialReply,
    open,
    refresh,
    save,
    finish,
    faultyRow,
    goToNext,
    isGoingToNext,
    isChanged,
    counts: computed(() => countsOf(step.value ?? { rows: [] })),
    doneCount: computed(() => steps.value.filter(({ isDone }) => isDone).length),
    /** Whether the current step was opened by "下一项", not from the list. */
    wasOpenedByNext: computed(() => openedByNext.value === step.value?.id),
    /** Whether all other steps are done, so that the inspection can be submitted next. */
    isLast: computed(() =>
      steps.value.every(entryStep => entryStep.id === step.value?.id || (entryStep.isDone && !isChanged(entryStep))),
    ),
    goTo: (id: string) => void (currentId.value = id),
    /** Drops the unsaved input of steps. */
    discard: (ids: string[]) =>
      steps.value.forEach(entryStep => ids.includes(entryStep.id) && storedContents.set(entryStep.id, contentOf(entryStep))),
    measure,
    formatRow,
    faultIn,
    judge: (row: EntryRow, result: string) => judge(row.sample, result),
    chooseDefect,
  }
}

export type ItemEntry<Task, Step extends EntryStep> = ReturnType<typeof useItemEntry<Task, Step, never>>
