import { computed } from 'vue'
import type { DictionaryEntry } from '@/api/account'
import { usePickList } from '@/components/form/usePickList'
import { useReply } from '@/kit/reply'
import { getOptNameById } from '@/utils/dictionaries'
import type { PurchasingService } from './service'

export const normalPurchase = { code: 'NORMAL', name: '普通采购' }

/** The purchase types by which orders and arrivals are told apart. */
export function usePurchaseTypes(service: Pick<PurchasingService, 'getPurchaseTypes'>) {
  const types = useReply<DictionaryEntry[]>(async () => (await service.getPurchaseTypes()).data, [])
  void types.ask()
  const pick = usePickList(types)
  const options = computed(() => types.data.map(({ enCode, fullName }) => ({ value: enCode, label: fullName })))
  return {
    types,
    /** For a picker that is about to open. */
    choose: async () => ((await pick()).length ? options.value : []),
    nameOf: (code?: string) => getOptNameById('enCode', 'fullName', code, types.data),
    /** For lists: the code itself, where its name is not known. */
    shownAs: (code?: string) => types.data.find(({ enCode }) => enCode === code)?.fullName ?? code,
  }
}
