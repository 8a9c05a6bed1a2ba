import { chosenPlaceText, type Place, type usePlaceChoice } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'

/** The scan key of a handheld where one material is booked: labels tell places, batches and other codes apart. */
export function useMaterialKey(
  form: Place,
  place: Pick<ReturnType<typeof usePlaceChoice>, 'scan'>,
  takeBatch: (code: string) => unknown,
  takeCode: (code: string) => unknown,
  isOpen: () => boolean,
) {
  usePdaScan(async code => {
    const label = readScan(code)
    if (label.kind === 'record') await takeBatch(code)
    else if (label.kind !== 'parts' || !label.place) await takeCode(code)
    // The place may be scrolled out of sight.
    else if (await place.scan(code)) toast(chosenPlaceText(form), { icon: 'success' })
  }, isOpen)
}
