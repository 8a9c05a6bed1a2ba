import { chosenPlaceText, placeBeingPicked, type Place, type usePlaceChoice } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { showError, toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'
import type { StockMove } from './move'

const sides = ['out', 'in'] as const
type Side = (typeof sides)[number]

/** Names of the two places of a document. */
export interface PlaceNames extends Record<Side, string> {
  factory: string
  /** Error message for a code that is not the label of a place. */
  unreadable?: string
}
export const defaultPlaceNames: PlaceNames = { out: '移出', in: '移入', factory: '厂别' }

const lowestCode = (place: Place) => place.shelfCode || place.shelfAreaCode || place.warehouseCode

/**
 * Handles the scan key of a handheld. The label of a place fills the side that is still empty, any other code adds a line. Codes
 * may be scanned faster than the service responds, so a second label fills the second side.
 */
export function useScanKey(
  form: StockMove,
  places: Record<Side, Pick<ReturnType<typeof usePlaceChoice>, 'scan'>>,
  addScanned: (code: string) => Promise<unknown>,
  isOpen: () => boolean,
  placeNames = defaultPlaceNames,
) {
  /** Labels that are still being looked up. */
  const pendingLabels: Partial<Record<Side, string>> = {}
  // The place may have been scrolled out of view.
  const showPlace = (side: Side) => toast(`${placeNames[side]} ${chosenPlaceText(form[side])}`, { icon: 'success' })

  async function fill(side: Side, code: string) {
    pendingLabels[side] = code
    try {
      if (await places[side].scan(code)) showPlace(side)
    } finally {
      delete pendingLabels[side]
    }
  }

  async function handleCode(code: string) {
    const label = readScan(code)
    if (label.kind !== 'parts' || !label.place) return addScanned(code)
    const pickScanned = placeBeingPicked(code)
    if (pickScanned) return pickScanned(code)
    // Ignore a label that is scanned again while it is still being looked up. It must not fill both sides.
    if (Object.values(pendingLabels).includes(code)) return
    const matchingSide = sides.find(name => lowestCode(form[name]) === label.place!.code)
    if (matchingSide) return showPlace(matchingSide)
    // Changing the source place would remove the lines, which must not happen by a scan.
    const side = sides.find(name => !form[name].warehouseCode && !pendingLabels[name] && !(name === 'out' && form.lines.length))
    return side
      ? fill(side, code)
      : showError(`${placeNames.out}、${placeNames.in}库位都已选择，更改请点扫码图标`, { duration: 2500 })
  }

  usePdaScan(handleCode, isOpen)
}
