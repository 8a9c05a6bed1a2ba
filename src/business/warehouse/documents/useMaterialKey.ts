import { chosenPlaceText, type Place, type usePlaceChoice } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'

interface MaterialKey {
  form: Place
  place: Pick<ReturnType<typeof usePlaceChoice>, 'scan'>
  /** What becomes of the label of a batch, and of any code that is no label. */
  batch: (code: string) => unknown
  code: (code: string) => unknown
  isBusy: () => boolean
}

/** The scan key of a handheld where one material is booked: labels tell places, batches and other codes apart. */
export function useMaterialKey({ form, place, batch, code: takeCode, isBusy }: MaterialKey) {
  async function take(code: string) {
    const label = readScan(code)
    if (label.kind === 'record') await batch(code)
    else if (label.kind !== 'parts' || !label.place) await takeCode(code)
    // The place may be scrolled out of sight.
    else if (await place.scan(code)) toast(chosenPlaceText(form), { icon: 'success' })
  }
  usePdaScan(take, undefined, isBusy)
}
