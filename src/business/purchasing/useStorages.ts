import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Storage } from './records'
import type { PurchasingService } from './service'

interface Stored {
  storageCode?: string
  storageName?: string
}

/** Lets the user pick the warehouse that a line goes to. */
export function useStorages(service: Pick<PurchasingService, 'getStorageCategoryList'>) {
  const storages = useReply<Storage[]>(async () => (await service.getStorageCategoryList({})).data, [])
  void storages.ask()
  const pick = usePickList(storages)

  return async function chooseStorage(line: Stored) {
    const options = (await pick()).map(({ storageCode, storageName }) => ({ value: storageCode, label: storageName }))
    const chosen = await pickOne('仓库', options, line.storageCode)
    // An entry without a code empties it.
    if (chosen) Object.assign(line, { storageCode: chosen.value, storageName: chosen.value && chosen.label })
  }
}
