import { computed, ref } from 'vue'
import type { FedBatch } from '@/api/production'
import { useReply } from '@/kit/reply'
import type { FeedingMode, ProcessSetting, ProcessSystem } from '../records'
import { loadPlaces, type PlacesOf } from '../steps/units'
import type { StepsWork } from '../steps/useStepsWork'
import type { FeedingEdition } from './edition'
import { feedingModes, offeredModes, onlyRecords } from './fed'
import { collectedBy, type Feedable } from './propose'

/** What feeding a task depends on, besides what it was fed already. */
interface Basis {
  system: ProcessSystem
  setting: ProcessSetting
}

/** The materials of a task in the way in which it is fed. */
export function useFeedingLines({ askSystem, askSetting, feeding, chosenFeeding: chosen }: StepsWork, edition: FeedingEdition) {
  const basis = useReply<Basis>(
    async () => {
      const [system, setting] = await Promise.all([askSystem(), askSetting()])
      return { system, setting }
    },
    { system: {}, setting: {} },
  )
  void basis.ask()
  /** Needed once a quantity is entered, and not before. */
  const places = useReply<PlacesOf>(loadPlaces, () => 6)
  void places.ask()
  const placesOf: PlacesOf = unitName => places.data(unitName)

  /** Batches that are collected, and not fed yet. Nothing else has kept them. */
  const waiting = ref<FedBatch[]>([])
  // Each time the step is shown, its first tab is.
  chosen.value = undefined
  /** The task takes what it gets, whatever its process offers. */
  const takesAll = computed(() => onlyRecords(feeding.data))
  const offered = computed(() => (takesAll.value ? [] : offeredModes(basis.data.system, feeding.data)))
  const way = computed(() => {
    if (takesAll.value) return feedingModes[0]
    const find = (wanted?: FeedingMode) => offered.value.find(({ mode }) => mode === wanted)
    return find(chosen.value) ?? find(edition.firstMode) ?? offered.value[0]
  })
  const lines = computed(() => {
    const list = takesAll.value ? 'detailList' : way.value?.list
    return (list && feeding.data?.[list]) || []
  })
  const isCollected = computed(() => !!edition.feedTogether && basis.data.system.confirmFeeding === '1')
  /** By a plan, each line is a material; otherwise it is a batch. */
  const isPlanned = computed(() => way.value?.mode !== 'recordInputMaterial')
  /** The batches that it got in this way. */
  const fed = computed((): FedBatch[] =>
    isPlanned.value ? lines.value.flatMap(({ detailList }) => detailList ?? []) : lines.value,
  )

  const feedable = (): Feedable => ({
    lines: isPlanned.value ? lines.value : undefined,
    waiting: waiting.value,
    isFixed: basis.data.setting.overPlan === '0',
    placesOf,
  })

  return {
    basis,
    places,
    placesOf,
    waiting,
    chosen,
    takesAll,
    way,
    lines,
    isPlanned,
    isCollected,
    /** What is collected is fed in one way. */
    ways: computed(() => (waiting.value.length ? offered.value.filter(({ mode }) => mode === way.value?.mode) : offered.value)),
    fed,
    feedable,
    /** The collected batches of each line. */
    collected: computed(() => collectedBy(feedable())),
  }
}
