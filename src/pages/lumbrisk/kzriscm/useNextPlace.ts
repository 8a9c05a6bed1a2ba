import { scanCode } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { nextPlace } from './links'
import type { Place, PlaceCheck, SafetyCheck } from './records'
import { safety } from './service'

/** Leads to the place that is checked next: picked, or scanned where it is. `pageType`: who asks. */
export function useNextPlace(pageType: '1' | '3') {
  const { ask, shown } = usePage()

  async function choose({ id: recordId, facCode }: Partial<SafetyCheck>): Promise<Partial<Place> | undefined> {
    const { data: config } = await safety.currentConfig()
    if (config?.recordAddressType === 'SCAN') {
      const addressCode = await scanCode()
      return addressCode === undefined ? undefined : { addressCode }
    }
    const given = { pageType, facCode: facCode ?? undefined, recordId: pageType === '1' ? recordId : undefined }
    return (await ask(nextPlace(pageType), given))?.[0]
  }

  /** The form for the next place of a safety check, or without an id for the first one of a new check. */
  return async (check: Partial<SafetyCheck>): Promise<PlaceCheck | undefined> => {
    const place = await choose(check)
    if (!place) return undefined
    const { id: recordId } = check
    const facCode = check.facCode ?? undefined
    const { id: addressId, addressCode, addressName } = place
    const wanted = { recordId, facCode, addressId, addressCode }
    const { data } = await (recordId ? safety.queryAddressDetail(wanted) : safety.queryAddressForNew(wanted))
    // Meanwhile he may have turned to something else.
    if (!shown.value) return undefined
    if (!data) return void refuse('暂无数据')
    return {
      ...data,
      recordId,
      facCode,
      addressId: data.addressId || addressId,
      addressCode: data.addressCode || addressCode,
      addressName: data.addressName || addressName,
    }
  }
}
