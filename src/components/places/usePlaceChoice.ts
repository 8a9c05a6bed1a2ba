import { scanCode } from '@/kit/device'
import type { Option } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { actionQueueOf } from '@/kit/actionQueue'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import type { Place } from './place'
import { useStepChoice } from './useStepChoice'

/** Functions that load the places. Each service has its own. */
export interface PlaceLookups {
  factories(): Promise<Option[]>
  warehouses(place: Place): Promise<Option[]>
  shelfAreas(place: Place): Promise<Option[]>
  shelves(place: Place): Promise<Option[]>
  /** Place of a scanned label. Undefined if it does not exist, or if the user may not work there. */
  find(label: PlaceLabel): Promise<Place | undefined>
}

interface PlaceChoiceOptions {
  /** Prefix of each level: "移出厂别". */
  side?: string
  /** Name of the first level. */
  factory?: string
  /** Message if there is no factory to select. */
  noFactory?: string
  /** Message if a scanned code is not the label of a place. */
  unreadable?: string
  /** Whether the pickers for area and shelf open by themselves after the warehouse. */
  isOpenedAutomatically?: boolean
  onChange?: (from: keyof Place, how: 'chosen' | 'scanned') => unknown
  /** Tells the user that the level above is not selected yet, by default with a toast. */
  refuse?: (text: string) => unknown
  /** Form that the place belongs to, by default the place itself. */
  form?: object
}

/** Name under which a form queues the actions on its place. Other scans can depend on it. */
export const placeBasis = '库位'

type ScanPlace = (text?: string) => Promise<boolean>
let activeScan: ScanPlace | undefined
/**
 * Function that takes a scanned label while the user is picking the place by hand. Undefined if they are not, or if the code is
 * no label of a place.
 */
export function placeBeingPicked(code: string) {
  const label = readScan(code)
  return label.kind === 'parts' && label.place ? activeScan : undefined
}

/** Fills a place from factory to shelf, by picking or by scanning its label. */
export function usePlaceChoice(
  place: () => Place,
  lookups: PlaceLookups,
  {
    side = '',
    factory = '厂别',
    noFactory,
    unreadable,
    isOpenedAutomatically = true,
    onChange,
    refuse: refuseMissing,
    form,
  }: PlaceChoiceOptions = {},
) {
  const queue = () => actionQueueOf(form ?? place())
  const basis = `${side}${placeBasis}`
  const missing = (level: string) => `请先选择${side}${level}${side && '！'}`
  const { choose, clear, begin } = useStepChoice<Place>(
    place,
    [
      { code: 'factoryCode', name: 'factoryName', title: side + factory, list: lookups.factories, none: noFactory },
      {
        code: 'warehouseCode',
        name: 'warehouseName',
        title: `${side}仓库`,
        list: lookups.warehouses,
        missing: missing(factory),
      },
      {
        code: 'shelfAreaCode',
        name: 'shelfAreaName',
        title: `${side}库区`,
        list: lookups.shelfAreas,
        missing: missing('仓库'),
        isOpenedAutomatically,
      },
      {
        code: 'shelfCode',
        name: 'shelfName',
        title: `${side}库位`,
        list: lookups.shelves,
        missing: missing('库区'),
        isOpenedAutomatically,
      },
    ],
    from => {
      queue().chooseBasis(basis)
      onChange?.(from, 'chosen')
    },
    refuseMissing,
  )
  /** Resolves when the user has picked a place by hand, or closed the picker. */
  let manualPick: Promise<unknown> | undefined

  /** Takes the label of a place, by default from the camera. Other codes change nothing. */
  async function scan(text?: string): Promise<boolean> {
    const code = text ?? (await scanCode())
    const label = code === undefined ? undefined : readScan(code)
    if (label && label.kind !== 'parts' && unreadable) showError(unreadable)
    if (label?.kind !== 'parts' || !label.place) return false
    const target = place()
    const scannedPlace = label.place
    begin()
    manualPick = undefined
    return queue().lookUpBasis(
      basis,
      async () => {
        const matchingPlace = (await lookups.find(scannedPlace)) ?? void showError('暂无数据')
        // The user may have opened a picker meanwhile. The label only comes too late if they pick a place there.
        await manualPick
        return matchingPlace
      },
      matchingPlace => {
        Object.assign(target, matchingPlace)
        onChange?.('factoryCode', 'scanned')
      },
    )
  }

  async function pick(from: keyof Place) {
    activeScan = scan
    const choice = choose(from)
    manualPick = choice.catch(() => {})
    try {
      await choice
    } finally {
      if (activeScan === scan) activeScan = undefined
    }
  }

  function empty(from: keyof Place) {
    queue().chooseBasis(basis)
    clear(from)
  }

  return { choose: pick, clear: empty, scan }
}
