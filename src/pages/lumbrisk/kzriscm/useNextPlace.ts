import { scanCode } from '@/kit/device'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import type { PlaceEntry } from './entry/placeCheck'
import { nextPlace } from './links'
import type { Place, PlaceCheck, SafetyCheck } from './records'
import { safety } from './service'

/** The check of a place as the service knows it: stored, or to be begun. */
async function findCheck(
  wanted: Pick<PlaceCheck, 'facCode' | 'addressId' | 'addressCode' | 'addressName'> & { recordId?: string },
) {
  const { recordId, facCode, addressId, addressCode, addressName } = wanted
  const asked = { recordId, facCode, addressId, addressCode }
  const { data } = await (recordId ? safety.queryAddressDetail(asked) : safety.queryAddressForNew(asked))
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
  return async ({ id: recordId, facCode }: Partial<SafetyCheck>): Promise<PlaceEntry | undefined> => {
    const place = await choose({ id: recordId, facCode })
    if (!place) return undefined
    const { id: addressId, addressCode, addressName } = place
    const find = () => findCheck({ recordId, facCode: facCode ?? undefined, addressId, addressCode, addressName })
    const check = await find()
    // Meanwhile he may have turned to something else.
    if (!shown.value) return undefined
    if (!check) return void refuse('暂无数据')
    // Nobody else knows of a safety check that begins with it.
    return { check, find: recordId ? find : async () => check }
  }
}
