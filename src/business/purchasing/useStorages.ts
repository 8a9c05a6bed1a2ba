import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Storage } from './records'
import type { PurchasingService } from './service'

interface LineWithStorage {
  storageCode?: string
  storageName?: string
}

/** Returns a function that lets the user pick the warehouse of a line. */
export function useStorages(service: Pick<PurchasingService, 'getStorageCategoryList'>) {
  const storages = useReply<Storage[]>(async () => (await service.getStorageCategoryList({})).data, [])
  void storages.ask()
  const loadStorages = usePickList(storages)

  return async function chooseStorage(line: LineWithStorage) {
    const options = (await loadStorages()).map(({ storageCode, storageName }) => ({ value: storageCode, label: storageName }))
    const selectedStorage = await pickOne('仓库', options, line.storageCode)
    // An option without a code clears the warehouse.
    if (selectedStorage)
      Object.assign(line, { storageCode: selectedStorage.value, storageName: selectedStorage.value && selectedStorage.label })
  }
}
