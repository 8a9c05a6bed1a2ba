import { computed, ref } from 'vue'
import type { FedBatch } from '@/api/production'
import { useReply } from '@/kit/reply'
import type { FeedingMode, ProcessSetting, ProcessSystem } from '../records'
import { loadPlaces, type PlacesOf } from '../steps/units'
import type { StepsWork } from '../steps/useStepsWork'
import type { FeedingEdition } from './edition'
import { feedingModes, offeredModes, isRecordOnly } from './fed'
import { batchesByLine, type FeedingPlan } from './propose'

/** Settings that feeding depends on. */
interface Basis {
  system: ProcessSystem
  setting: ProcessSetting
}

/** Materials and batches of a task in the selected way of feeding. */
export function useFeedingLines(
  { loadSystem, loadSetting, feeding, selectedFeeding: selectedMode }: StepsWork,
  edition: FeedingEdition,
) {
  const basis = useReply<Basis>(
    async () => {
      const [system, setting] = await Promise.all([loadSystem(), loadSetting()])
      return { system, setting }
    },
    { system: {}, setting: {} },
  )
  void basis.ask()
  /** Decimal places of the units. They are only needed once a quantity is entered. */
  const places = useReply<PlacesOf>(loadPlaces, () => 6)
  void places.ask()
  const placesOf: PlacesOf = unitName => places.data(unitName)

  /** Batches that are collected, but not fed yet. They are stored nowhere else. */
  const collectedBatches = ref<FedBatch[]>([])
  // The step always starts with its default tab.
  selectedMode.value = undefined
  /** Whether the task only records what is fed, whatever its process offers. */
  const hasNoPlan = computed(() => isRecordOnly(feeding.data))
  const offeredWays = computed(() => (hasNoPlan.value ? [] : offeredModes(basis.data.system, feeding.data)))
  const feedingWay = computed(() => {
    if (hasNoPlan.value) return feedingModes[0]
    const wayOf = (wantedMode?: FeedingMode) => offeredWays.value.find(({ mode }) => mode === wantedMode)
    return wayOf(selectedMode.value) ?? wayOf(edition.firstMode) ?? offeredWays.value[0]
  })
  const lines = computed(() => {
    const list = hasNoPlan.value ? 'detailList' : feedingWay.value?.list
    return (list && feeding.data?.[list]) || []
  })
  const isCollected = computed(() => !!edition.feedTogether && basis.data.system.confirmFeeding === '1')
  /** Whether each line is a planned material. Otherwise each line is a fed batch. */
  const isPlanned = computed(() => feedingWay.value?.mode !== 'recordInputMaterial')
  /** Batches fed in the selected way. */
  const fedBatches = computed((): FedBatch[] =>
    isPlanned.value ? lines.value.flatMap(({ detailList }) => detailList ?? []) : lines.value,
  )

  const feedable = (): FeedingPlan => ({
    lines: isPlanned.value ? lines.value : undefined,
    collectedBatches: collectedBatches.value,
    isFixed: basis.data.setting.overPlan === '0',
    placesOf,
  })

  return {
    basis,
    places,
    placesOf,
    collectedBatches,
    selectedMode,
    hasNoPlan,
    feedingWay,
    lines,
    isPlanned,
    isCollected,
    /** Only the current way while batches are collected. */
    selectableWays: computed(() =>
      collectedBatches.value.length ? offeredWays.value.filter(({ mode }) => mode === feedingWay.value?.mode) : offeredWays.value,
    ),
    fedBatches,
    feedable,
    /** Collected batches of each line. */
    collectedByLine: computed(() => batchesByLine(feedable())),
  }
}
