import { scanCode } from '@/kit/device'
import type { Option } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { turnsOf } from '@/kit/turns'
import { readScan, type PlaceLabel } from '@/utils/readScan'
import type { Place } from './place'
import { useStepChoice } from './useStepChoice'

/** Where the places come from: each service has its own calls. */
export interface PlaceLookups {
  factories(): Promise<Option[]>
  warehouses(place: Place): Promise<Option[]>
  shelfAreas(place: Place): Promise<Option[]>
  shelves(place: Place): Promise<Option[]>
  /** The place of a scanned label, or nothing when the user may not work there or it does not exist. */
  find(label: PlaceLabel): Promise<Place | undefined>
}

interface PlaceChoiceOptions {
  /** The word before each level: "移出厂别". */
  side?: string
  /** What the first level is called there. */
  factory?: string
  /** Told when there is no factory to choose from. */
  noFactory?: string
  /** Told when a scanned code is no label of a place. */
  unreadable?: string
  /** Whether the choice goes on by itself from the warehouse to the shelf. */
  follows?: boolean
  changed?: (from: keyof Place, how: 'chosen' | 'scanned') => unknown
  /** Tells that the level above is still open, where that is not a plain toast. */
  refuse?: (text: string) => unknown
  /** The form that the place belongs to, where that is not the place itself. */
  form?: object
}

/** What the turns of a form call its place. */
export const placeBasis = '库位'

type Scan = (text?: string) => Promise<boolean>
let scanPicked: Scan | undefined
/** Gives what takes the label of a place while the user is picking that place by hand. Nothing: he is not, or the code is no such label. */
export function placeBeingPicked(code: string) {
  const label = readScan(code)
  return label.kind === 'parts' && label.place ? scanPicked : undefined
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
    follows = true,
    changed,
    refuse: tellMissing,
    form,
  }: PlaceChoiceOptions = {},
) {
  const turns = () => turnsOf(form ?? place())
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
        follows,
      },
      {
        code: 'shelfCode',
        name: 'shelfName',
        title: `${side}库位`,
        list: lookups.shelves,
        missing: missing('库区'),
        follows,
      },
    ],
    from => {
      turns().settled(basis)
      changed?.(from, 'chosen')
    },
    tellMissing,
  )
  /** Ends when the user has picked a place by hand, or closed the picker. */
  let picked: Promise<unknown> | undefined

  /** Takes the label of a place, from the camera unless it is given. Any other code changes nothing. */
  async function scan(text?: string): Promise<boolean> {
    const code = text ?? (await scanCode())
    const label = code === undefined ? undefined : readScan(code)
    if (label && label.kind !== 'parts' && unreadable) refuse(unreadable)
    if (label?.kind !== 'parts' || !label.place) return false
    const target = place()
    const asked = label.place
    begin()
    picked = undefined
    return turns().settle(
      basis,
      async () => {
        const found = (await lookups.find(asked)) ?? void refuse('暂无数据')
        // He may have lost patience. Only what he picks makes the label too late.
        await picked
        return found
      },
      found => {
        Object.assign(target, found)
        changed?.('factoryCode', 'scanned')
      },
    )
  }

  async function pick(from: keyof Place) {
    scanPicked = scan
    const choice = choose(from)
    picked = choice.catch(() => {})
    try {
      await choice
    } finally {
      if (scanPicked === scan) scanPicked = undefined
    }
  }

  function empty(from: keyof Place) {
    turns().settled(basis)
    clear(from)
  }

  return { choose: pick, clear: empty, scan }
}
