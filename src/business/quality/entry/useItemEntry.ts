import { computed, ref, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { aside, type ApiResponse } from '@/api/request'
import type { Option } from '@/kit/notices/pickOne'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { useUnsaved } from '@/kit/pages/unsaved'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import { isGiven } from '@/utils/judgeValue'
import { isBad, judge, resultOf } from '../items/samples'
import { useDefectChoice } from '../items/useDefectChoice'
import { lookAhead } from '../lookAhead'
import {
  asShown,
  contentOf,
  countsOf,
  keepTyped,
  missingEntry,
  type Content,
  type EntryFault,
  type EntryRow,
  type EntryStep,
} from './steps'

/** Where the steps of an inspection come from, and how one is kept. */
export interface EntrySource<Task, Step extends EntryStep, Way> {
  /** Asked anew after each step: it also says how far the inspection is. */
  load(way: Way, how?: typeof aside): Promise<{ task: Task; steps: Step[] } | null | undefined>
  save(step: Step): Promise<ApiResponse>
  faultOf(step: Step): EntryFault
  /** How a value is written, where the service takes fewer places than people type. */
  written?(value: string, item: Step['rows'][number]['item']): string
  /** What may be wrong with a row, by what is checked there. */
  defectsOf(checkType: string): Promise<Option[] | undefined>
  /** How that is picked, if not out of a list of those. */
  pickDefect?(): Promise<Partial<EntryRow['sample']> | undefined>
  /** There is nothing to inspect. */
  leaveEmpty(): unknown
}

/**
 * Leads an inspector from step to step. Each is saved before the next one shows; the list of steps also lets him go elsewhere, and
 * what he has begun is still there when he comes back. `Way`: by its items or by its samples.
 */
export function useItemEntry<Task, Step extends EntryStep, Way = void>(source: EntrySource<Task, Step, Way>) {
  const task = ref() as Ref<Task | undefined>
  const steps = ref([]) as Ref<Step[]>
  const current = ref('')
  const at = computed(() =>
    Math.max(
      0,
      steps.value.findIndex(({ id }) => id === current.value),
    ),
  )
  const step = computed<Step | undefined>(() => steps.value[at.value])

  /** What the service has of each step. */
  const known = shallowReactive(new Map<string, Content>())
  const isChanged = (one: Step) => !isAlike(contentOf(one), known.get(one.id))
  const unsaved = computed(() => steps.value.filter(isChanged))
  useUnsaved(() => unsaved.value.length > 0)

  /** Steps that a colleague has changed since the inspector began them. */
  const news = new Set<string>()
  /** What was begun stays, and all of it where the inspector sees it. */
  function take(found: { task: Task; steps: Step[] }) {
    found.steps.sort(asShown(steps.value, ({ id }) => id))
    for (const one of found.steps) {
      const shown = steps.value.find(({ id }) => id === one.id)
      const shownRows = shown?.rows ?? []
      one.rows.sort(asShown(shownRows, ({ sample }) => sample.id))
      const now = contentOf(one)
      const before = known.get(one.id)
      if (shown && before && isChanged(shown) && !isAlike(now, before) && !isAlike(now, contentOf(shown))) news.add(one.id)
      keepTyped(one.rows, shownRows, before)
      known.set(one.id, now)
    }
    task.value = found.task
    steps.value = found.steps
    if (!found.steps.length) source.leaveEmpty()
  }
  /** How far the inspection is, while the inspector goes on. */
  const progress = useReply<{ task: Task; steps: Step[] } | null, Parameters<typeof source.load>>(
    question => source.load(...question),
    null,
    take,
  )
  /** What the page shows first. */
  const opened = useReply<{ task: Task; steps: Step[] } | null, Way>(source.load, null, found => {
    // Asked for before, it would bring back what has gone.
    progress.reset()
    take(found)
  })
  const way = ref() as Ref<Way>
  function open(wanted: Way) {
    way.value = wanted
    progress.reset()
    known.clear()
    news.clear()
    steps.value = []
    current.value = ''
    return ahead.follow(opened.ask(wanted))
  }
  /** False: it did not come, and the user was told. */
  const refresh = () => ahead.follow(progress.ask([way.value]))
  const ahead = lookAhead(() => progress.ask([way.value, aside]))
  watch(() => step.value?.rows, ahead.begin, { deep: true })
  // The phone may have slept while others went on.
  usePage().onShow(() => opened.state === 'answered' && refresh())

  /** Whether the step can be saved as it is: a colleague may have entered something there. */
  async function confirmSeen() {
    if (!step.value || !isChanged(step.value)) return true
    const { id } = step.value
    return ((await ahead.isDone()) || (await refresh())) && !news.delete(id)
  }
  Object.assign(opened, { confirmSeen })

  const written = (value: string, { item }: EntryRow) => (value && source.written ? source.written(value, item) : value)
  /** What was typed here: all else stays as the service has it. */
  const typed = new WeakSet<EntryRow['sample']>()
  function measure(row: EntryRow, value: string) {
    typed.add(row.sample)
    row.sample.checkoutValue = value
    judge(row.sample, resultOf(written(value, row), row.item))
  }
  /** A value that was typed to its end is shown as it will be kept. */
  function tidy(row: EntryRow) {
    if (typed.has(row.sample)) row.sample.checkoutValue = written(String(row.sample.checkoutValue ?? ''), row)
  }
  /** What would keep a value that was typed to its end from being saved. */
  const faultIn = (row: EntryRow) =>
    isGiven(row.sample.checkoutValue) ? source.faultOf({ ...step.value!, rows: [row] })?.fault : undefined
  const defects = useDefectChoice(source.defectsOf, '缺陷名称')
  async function chooseDefect(row: EntryRow) {
    const { id, rows } = step.value!
    const place = rows.indexOf(row)
    // Meanwhile the steps may have come anew.
    const now = () => (step.value?.id === id ? step.value.rows[place]?.sample : undefined)
    const isThere = () => !!now() && isBad(now()!)
    const named = await (source.pickDefect?.() ?? defects.choose(row.sample, row.item.checkType, isThere))
    if (isThere()) Object.assign(now()!, named)
  }

  /** The row that has to be mended. */
  const faulty = shallowRef<{ row: number }>()
  /** False: something has to be mended first. */
  async function save({ isQuiet = false } = {}) {
    const saved = step.value!
    saved.rows.forEach(tidy)
    const found = source.faultOf(saved)
    if (found) {
      refuse(found.fault)
      faulty.value = { row: saved.rows.indexOf(found.row) }
      return false
    }
    // What was only looked at here, a colleague may have inspected meanwhile.
    if (!isChanged(saved) && (saved.isDone || missingEntry(saved))) return true
    const content = contentOf(saved)
    const { msg } = await source.save(saved)
    known.set(saved.id, content)
    // Short, since it lies above the next rows.
    if (!isQuiet) toast(msg || '保存成功', { icon: 'success', duration: 800 })
    return true
  }

  /** Where "下一项" has led. */
  const ledTo = ref('')
  /** Saves the step and shows the next one; after the last comes the first. */
  const { run: goOn, busy: goesOn } = useSubmit(
    async () => {
      // A defect that is about to be chosen belongs to what is sent.
      if (!(await settled()) || !(await save())) return
      current.value = steps.value[(at.value + 1) % steps.value.length].id
      ledTo.value = current.value
      void refresh()
    },
    [],
    [opened],
  )

  /** Saves the step and learns how far the whole is. False: something has to be done before it can be handed in. */
  async function finish() {
    if (!(await settled()) || !(await save()) || !(await refresh())) return false
    if (!unsaved.value.length) return true
    current.value = unsaved.value[0].id
    refuse('该项有内容还没有保存，请先保存')
    return false
  }

  return {
    task,
    steps,
    step,
    at,
    reply: opened,
    open,
    refresh,
    save,
    finish,
    faulty,
    goOn,
    goesOn,
    isChanged,
    counts: computed(() => countsOf(step.value ?? { rows: [] })),
    done: computed(() => steps.value.filter(({ isDone }) => isDone).length),
    /** The inspector did not go there by himself. */
    wasLed: computed(() => ledTo.value === step.value?.id),
    /** All others are done: what is left to do is to hand it in. */
    isLast: computed(() => steps.value.every(one => one.id === step.value?.id || (one.isDone && !isChanged(one)))),
    goTo: (id: string) => void (current.value = id),
    /** What was typed there does not count any more. */
    discard: (ids: string[]) => steps.value.forEach(one => ids.includes(one.id) && known.set(one.id, contentOf(one))),
    measure,
    tidy,
    faultIn,
    judge: (row: EntryRow, result: string) => judge(row.sample, result),
    chooseDefect,
  }
}

export type ItemEntry<Task, Step extends EntryStep> = ReturnType<typeof useItemEntry<Task, Step, never>>
