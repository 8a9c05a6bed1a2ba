import { chosenPlaceText, placeBeingPicked, type Place, type usePlaceChoice } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { refuse, toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { StockMove } from './move'

const sides = ['out', 'in'] as const
type Side = (typeof sides)[number]

/** What the two places of a document are called. */
export interface MoveWords extends Record<Side, string> {
  factory: string
  /** Told of a code that is no label of a place. */
  unreadable?: string
}
export const moved: MoveWords = { out: '移出', in: '移入', factory: '厂别' }

const lowestCode = (place: Place) => place.shelfCode || place.shelfAreaCode || place.warehouseCode

/**
 * The scan key of a handheld: the label of a place fills the side that is still open, any other code becomes a line. Codes come
 * faster than answers: the second label is for the second side.
 */
export function useScanKey(
  form: StockMove,
  places: Record<Side, Pick<ReturnType<typeof usePlaceChoice>, 'scan'>>,
  addScanned: (code: string) => Promise<unknown>,
  isOpen: () => boolean,
  words = moved,
) {
  /** The labels that are still looked up. */
  const asked: Partial<Record<Side, string>> = {}
  // The lines may have scrolled the place out of sight.
  const tell = (side: Side) => toast(`${words[side]} ${chosenPlaceText(form[side])}`, { icon: 'success' })

  async function fill(side: Side, code: string) {
    asked[side] = code
    try {
      if (await places[side].scan(code)) tell(side)
    } finally {
      delete asked[side]
    }
  }

  async function take(code: string) {
    const label = readScan(code)
    if (label.kind !== 'parts' || !label.place) return addScanned(code)
    const picked = placeBeingPicked(code)
    if (picked) return picked(code)
    // A label that is scanned twice, since nothing seemed to happen, does not fill both sides.
    if (Object.values(asked).includes(code)) return
    const known = sides.find(way => lowestCode(form[way]) === label.place!.code)
    if (known) return tell(known)
    // Another place to leave from would drop the lines: that takes a tap.
    const side = sides.find(way => !form[way].warehouseCode && !asked[way] && !(way === 'out' && form.lines.length))
    return side ? fill(side, code) : refuse(`${words.out}、${words.in}库位都已选择，更改请点扫码图标`, { duration: 2500 })
  }

  usePdaScan(take, isOpen)
}
