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
  /** For lists: the code itself, where its name is not known. */
  const shownAs = (code?: string) =>
    types.data.find(({ enCode }) => enCode === code)?.fullName ?? (code === normalPurchase.code ? normalPurchase.name : code)
  const options = computed(() => types.data.map(({ enCode, fullName }) => ({ value: enCode, label: fullName })))
  return {
    types,
    /** For a picker that is about to open. */
    choose: async () => ((await pick()).length ? options.value : []),
    /** For forms: nothing where there is no such type any more. */
    nameOf: (code?: string) => (types.data.length ? getOptNameById('enCode', 'fullName', code, types.data) : shownAs(code)),
    shownAs,
  }
}
