import { scanCode } from '@/kit/device'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import type { PlaceEntry } from './entry/placeCheck'
import { nextPlace } from './links'
import type { Place, PlaceCheck, SafetyCheck } from './records'
import { safety } from './service'

/** Loads the stored check of a place, or the data for a new one. */
async function findCheck(
  place: Pick<PlaceCheck, 'facCode' | 'addressId' | 'addressCode' | 'addressName'> & { recordId?: string },
) {
  const { recordId, facCode, addressId, addressCode, addressName } = place
  const query = { recordId, facCode, addressId, addressCode }
  const { data } = await (recordId ? safety.queryAddressDetail(query) : safety.queryAddressForNew(query))
  return (
    data && {
      ...data,
      recordId,
      facCode,
      addressId: data.addressId || addressId,
      addressCode: data.addressCode || addressCode,
      addressName: data.addressName || addressName,
    }
  )
}

/** Lets the user select or scan the next place to check. `pageType`: page that opens the selection. */
export function useNextPlace(pageType: '1' | '3') {
  const { ask, isShown } = usePage()

  async function choose({ id: recordId, facCode }: Partial<SafetyCheck>): Promise<Partial<Place> | undefined> {
    const { data: config } = await safety.currentConfig()
    if (config?.recordAddressType === 'SCAN') {
      const addressCode = await scanCode()
      return addressCode === undefined ? undefined : { addressCode }
    }
    const selection = { pageType, facCode: facCode ?? undefined, recordId: pageType === '1' ? recordId : undefined }
    return (await ask(nextPlace(pageType), selection))?.[0]
  }

  /** Returns the data for the form of the next place. Without an `id`, this is the first place of a new safety check. */
  return async ({ id: recordId, facCode }: Partial<SafetyCheck>): Promise<PlaceEntry | undefined> => {
    const place = await choose({ id: recordId, facCode })
    if (!place) return undefined
    const { id: addressId, addressCode, addressName } = place
    const loadCheck = () => findCheck({ recordId, facCode: facCode ?? undefined, addressId, addressCode, addressName })
    const check = await loadCheck()
    // The user may have opened another page meanwhile.
    if (!isShown.value) return undefined
    if (!check) return void showError('暂无数据')
    // A new safety check is not stored yet, so there is nothing to reload.
    return { check, loadCheck: recordId ? loadCheck : async () => check }
  }
}
