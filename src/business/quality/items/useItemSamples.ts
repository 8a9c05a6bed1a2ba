import { computed, ref, watch } from 'vue'
import { backgroundCall } from '@/api/request'
import { sendAndVerify } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { trackCall } from '@/kit/notices/loading'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { replyIfNeeded, loadOrReload } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/mergeForm'
import type { QualityEdition } from '../edition'
import { inShownOrder, contentOf } from '../entry/steps'
import { inspectionKinds, type InspectionKind } from '../kinds'
import { itemSamples, type ItemPlace } from '../links'
import { createChangeCheck } from '../changeCheck'
import type { MeasuredItem, Sample } from '../records'
import { quality } from '../service'
import { hasTooManyPlaces, isBad, lacksDefect, judge, limitsText, placesFault, resultOf, saveFault, samplesBody } from './samples'
import { defectsOf, useDefectChoice } from './useDefectChoice'

type Step = 1 | -1

function neighbourOf({ prIdList, nowIndedx }: ItemPlace, step: Step): ItemPlace | undefined {
  const at = Number(nowIndedx) + step
  const next = prIdList?.[at]
  return next && { id: next.id, nowIndedx: at, prIdList }
}

/** Key of a sample: its id, or its index if the service leaves the id out. */
const keyOf = ({ id }: Sample, at: number) => String(id || at)

const enteredValues = (item: MeasuredItem, samples = item.taskItemResultList ?? []) =>
  contentOf({ rows: samples.map(sample => ({ item, sample })) })

/** Parts of an item that a colleague may change. */
const changeableParts = (item: MeasuredItem) => ({ limits: limitsText(item), samples: enteredValues(item) })

/**
 * Samples of one item at a time, with steps to the previous and next item. `showFault` scrolls to the sample that has to be
 * corrected.
 */
export function useItemSamples(
  kind: InspectionKind,
  { afterLastItem, needsDefect }: QualityEdition,
  showFault: (at: number) => void,
) {
  const { query, goBack, onPullDown } = usePage(itemSamples)
  const isEditable = !/^(false|N)$/.test(query.isEdit ?? '')
  /** Item whose samples are shown. It only changes after the samples of the previous item are saved. */
  const place = ref(query.param)

  const defects = useDefectChoice(defectsOf(inspectionKinds[kind].scenario))
  const {
    stored: item,
    draft: draftSamples,
    isUnsaved: isChanged,
    markSaved,
    hasNewConflict,
  } = useDraft<MeasuredItem, Record<string, Sample>>(
    async () => {
      const request = quality.getItem({ taskItemId: place.value.id })
      void changeCheck.track(request.then(() => true))
      const { data } = await request
      // The samples keep their order, so that the user can continue typing.
      data?.taskItemResultList?.sort(inShownOrder(item.data?.taskItemResultList ?? [], ({ id }) => id))
      return data
    },
    // Samples are merged as a whole: a value typed here must not be combined with the verdict of a colleague.
    ({ taskItemResultList }) => Object.fromEntries((taskItemResultList ?? []).map((sample, at) => [keyOf(sample, at), sample])),
    {
      phaseOf: () => isEditable && place.value.id,
      onLoaded: ({ checkType }) => isEditable && defects.prepare(checkType),
    },
  )
  const samples = computed(() => (item.data?.taskItemResultList ?? []).map((sample, at) => draftSamples[keyOf(sample, at)]))
  onPullDown(() => loadOrReload(item))

  const changeCheck = createChangeCheck(async () => {
    const { data } = await quality.getItem({ taskItemId: place.value.id }, backgroundCall)
    return !!data && !!item.data && isAlike(changeableParts(data), changeableParts(item.data))
  }, true)
  watch(draftSamples, () => isChanged() && changeCheck.prefetch())
  const { reloadAndCompare } = item
  Object.assign(item, {
    reloadAndCompare: async () =>
      (item.state === 'answered' && !hasNewConflict() && (await changeCheck.isUnchanged())) || reloadAndCompare(),
  })

  function measure(sample: Sample, value: string) {
    sample.checkoutValue = value
    judge(sample, resultOf(value, item.data!))
    if (hasTooManyPlaces(sample, item.data!)) showError(placesFault(item.data!))
  }
  async function chooseDefect(sample: Sample) {
    const isStillNeeded = () => isBad(sample) && samples.value.includes(sample)
    Object.assign(sample, await defects.choose(sample, item.data!.checkType, isStillNeeded))
  }

  /** Saves the samples. False if a sample has to be corrected first, or if there is no item to continue with. */
  async function save(noNeighbourText?: string) {
    const problem = saveFault(item.data!, isEditable ? samples.value : [], needsDefect(kind), noNeighbourText)
    if (problem) {
      showError(problem.fault)
      if (problem.sample) showFault(samples.value.indexOf(problem.sample))
      return false
    }
    // Unchanged samples are not sent, since a colleague may have measured them in the meantime.
    if (!isChanged()) return true
    const body = { id: place.value.id, resultItemDTOList: samplesBody(samples.value) }
    const reply = await sendAndVerify(
      () => quality.saveSamples(body),
      // Only entered fields are compared: the service may change others, such as a timestamp.
      async () => (await item.reload()) && isAlike(enteredValues(item.data!), enteredValues(item.data!, body.resultItemDTOList)),
    )
    markSaved()
    const missingDefects = samples.value.filter(lacksDefect).length
    // Short, since the toast covers the next samples.
    if (missingDefects) toast(`已保存，${missingDefects}个NG样本未选择缺陷`, { duration: 2500 })
    else toast(reply?.msg || '保存成功', { duration: 800 })
    return true
  }

  async function findNextPlace(step: Step) {
    // The current item stays visible if there is no other one, so its figures are updated.
    void item.reload()
    if (!afterLastItem || !item.data) return undefined
    return trackCall(afterLastItem({ kind, item: item.data, taskSubId: query.taskSubId, step }))
  }

  async function goToNeighbour(step: Step) {
    const noNeighbourText = `无${step < 0 ? '上' : '下'}一项${isEditable ? '，点击关闭保存当前数据' : ''}`
    const neighbour = neighbourOf(place.value, step)
    if (!(await save(neighbour || afterLastItem ? undefined : noNeighbourText))) return
    const next = neighbour ?? (await findNextPlace(step))
    if (!next) return showError(noNeighbourText)
    place.value = next
    item.reset()
    return item.ask()
  }

  /** Saves the samples, and opens the next or previous item. Without a step, returns to the list. */
  const { run: leave, busy } = useSubmit(
    async (step?: Step) => {
      // Waits for an open defect picker, since its choice is sent too.
      if (!(await waitForLookups())) return
      if (step) await goToNeighbour(step)
      else if (await save()) await goBack()
    },
    [],
    // The item is only needed until it is loaded, or if samples were changed: others are not sent.
    [replyIfNeeded(() => item.state !== 'answered' || isChanged(), item)],
  )

  return { item, samples, isEditable, isChanged, place, judge, measure, chooseDefect, leave, busy }
}
