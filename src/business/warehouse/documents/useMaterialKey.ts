import { chosenPlaceText, type Place, type usePlaceChoice } from '@/components/places'
import { usePdaScan } from '@/kit/device'
import { toast } from '@/kit/notices/toast'
import { readScan } from '@/utils/readScan'

interface ScanKeyOptions {
  form: Place
  place: Pick<ReturnType<typeof usePlaceChoice>, 'scan'>
  /** Handles the label of a batch. */
  onBatch: (code: string) => unknown
  /** Handles all codes that are neither a batch label nor a place label. */
  onCode: (code: string) => unknown
  isBusy: () => boolean
}

/** Handles the scan key of a handheld on a page that books a single material. */
export function useMaterialKey({ form, place, onBatch, onCode, isBusy }: ScanKeyOptions) {
  async function handleCode(code: string) {
    const label = readScan(code)
    if (label.kind === 'record') await onBatch(code)
    else if (label.kind !== 'parts' || !label.place) await onCode(code)
    // The place field may be scrolled out of view.
    else if (await place.scan(code)) toast(chosenPlaceText(form), { icon: 'success' })
  }
  usePdaScan(handleCode, undefined, isBusy)
}
