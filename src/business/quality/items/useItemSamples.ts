import { computed, ref, watch } from 'vue'
import { aside } from '@/api/request'
import { sendAndLook } from '@/kit/booking'
import { useDraft } from '@/kit/draft'
import { duringLoading } from '@/kit/notices/loading'
import { settled } from '@/kit/notices/settled'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { neededIf, renew } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { isAlike } from '@/kit/typed'
import type { QualityEdition } from '../edition'
import { asShown, contentOf } from '../entry/steps'
import { inspectionKinds, type InspectionKind } from '../kinds'
import { itemSamples, type ItemPlace } from '../links'
import { lookAhead } from '../lookAhead'
import type { MeasuredItem, Sample } from '../records'
import { quality } from '../service'
import { hasTooManyPlaces, isBad, isUnnamed, judge, limitsText, placesFault, resultOf, saveFault, sentSamples } from './samples'
import { defectsOf, useDefectChoice } from './useDefectChoice'

type Step = 1 | -1

function neighbourOf({ prIdList, nowIndedx }: ItemPlace, step: Step): ItemPlace | undefined {
  const at = Number(nowIndedx) + step
  const next = prIdList?.[at]
  return next && { id: next.id, nowIndedx: at, prIdList }
}

/** By its place, where the service leaves its id out. */
const keyOf = ({ id }: Sample, at: number) => String(id || at)

const entered = (item: MeasuredItem, samples = item.taskItemResultList ?? []) =>
  contentOf({ rows: samples.map(sample => ({ item, sample })) })

/** What a colleague may change of an item. */
const changing = (item: MeasuredItem) => ({ limits: limitsText(item), samples: entered(item) })

/** The samples of one item after the other. `showFault` brings the one that has to be mended into sight. */
export function useItemSamples(
  kind: InspectionKind,
  { afterLastItem, needsDefect }: QualityEdition,
  showFault: (at: number) => void,
) {
  const { query, goBack, onPullDown } = usePage(itemSamples)
  const isEditable = !/^(false|N)$/.test(query.isEdit ?? '')
  /** The item whose samples are shown. It changes only when those of the one before are saved. */
  const place = ref(query.param)

  const defects = useDefectChoice(defectsOf(inspectionKinds[kind].scenario))
  const {
    stored: item,
    draft: typed,
    isUnsaved: isChanged,
    wasKept,
    coversNews,
  } = useDraft<MeasuredItem, Record<string, Sample>>(
    async () => {
      const asked = quality.getItem({ taskItemId: place.value.id })
      void ahead.follow(asked.then(() => true))
      const { data } = await asked
      // Whoever types on finds each sample where it stood.
      data?.taskItemResultList?.sort(asShown(item.data?.taskItemResultList ?? [], ({ id }) => id))
      return data
    },
    // Each for itself: a value of the inspector does not go with the verdict of a colleague.
    ({ taskItemResultList }) => Object.fromEntries((taskItemResultList ?? []).map((sample, at) => [keyOf(sample, at), sample])),
    {
      phaseOf: () => isEditable && place.value.id,
      taken: ({ checkType }) => isEditable && defects.prepare(checkType),
    },
  )
  const samples = computed(() => (item.data?.taskItemResultList ?? []).map((sample, at) => typed[keyOf(sample, at)]))
  onPullDown(() => renew(item))

  const ahead = lookAhead(async () => {
    const { data } = await quality.getItem({ taskItemId: place.value.id }, aside)
    return !!data && !!item.data && isAlike(changing(data), changing(item.data))
  }, true)
  watch(typed, () => isChanged() && ahead.begin())
  const { confirmSeen } = item
  Object.assign(item, {
    confirmSeen: async () => (item.state === 'answered' && !coversNews() && (await ahead.isDone())) || confirmSeen(),
  })

  function measure(sample: Sample, value: string) {
    sample.checkoutValue = value
    judge(sample, resultOf(value, item.data!))
    if (hasTooManyPlaces(sample, item.data!)) refuse(placesFault(item.data!))
  }
  async function chooseDefect(sample: Sample) {
    const isThere = () => isBad(sample) && samples.value.includes(sample)
    Object.assign(sample, await defects.choose(sample, item.data!.checkType, isThere))
  }

  /** False: something has to be mended first, or there is nothing to go on to. */
  async function save(noWay?: string) {
    const found = saveFault(item.data!, isEditable ? samples.value : [], needsDefect(kind), noWay)
    if (found) {
      refuse(found.fault)
      if (found.sample) showFault(samples.value.indexOf(found.sample))
      return false
    }
    // Meanwhile a colleague may have measured what was only looked at here.
    if (!isChanged()) return true
    const sent = { id: place.value.id, resultItemDTOList: sentSamples(samples.value) }
    const reply = await sendAndLook(
      () => quality.saveSamples(sent),
      // A sample may bear more than what was entered, such as a time that is written anew.
      async () => (await item.again()) && isAlike(entered(item.data!), entered(item.data!, sent.resultItemDTOList)),
    )
    wasKept()
    const unnamed = samples.value.filter(isUnnamed).length
    // Short, since it lies above the next samples.
    if (unnamed) toast(`已保存，${unnamed}个NG样本未选择缺陷`, { duration: 2500 })
    else toast(reply?.msg || '保存成功', { duration: 800 })
    return true
  }

  async function goBeyond(step: Step) {
    // It stays in sight if there is no way on, with the figures that the service has now.
    void item.again()
    if (!afterLastItem || !item.data) return undefined
    return duringLoading(afterLastItem({ kind, item: item.data, taskSubId: query.taskSubId, step }))
  }

  async function go(step: Step) {
    const noWay = `无${step < 0 ? '上' : '下'}一项${isEditable ? '，点击关闭保存当前数据' : ''}`
    const neighbour = neighbourOf(place.value, step)
    if (!(await save(neighbour || afterLastItem ? undefined : noWay))) return
    const next = neighbour ?? (await goBeyond(step))
    if (!next) return refuse(noWay)
    place.value = next
    item.reset()
    return item.ask()
  }

  /** To the neighbour, or without a step back to the list. */
  const { run: leave, busy } = useSubmit(
    async (step?: Step) => {
      // A defect that is about to be chosen belongs to what is sent.
      if (!(await settled())) return
      if (step) await go(step)
      else if (await save()) await goBack()
    },
    [],
    // Once they are there, samples that are only looked at are not sent.
    [neededIf(() => item.state !== 'answered' || isChanged(), item)],
  )

  return { item, samples, isEditable, isChanged, place, judge, measure, chooseDefect, leave, busy }
}
