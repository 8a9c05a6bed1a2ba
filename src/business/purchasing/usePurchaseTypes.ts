import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { getOptNameById } from '@/utils/dictionaries'
import type { PurchasingService } from './service'

export const normalPurchase = { code: 'NORMAL', name: '普通采购' }

/** The purchase types by which orders and arrivals are told apart. */
export function usePurchaseTypes(service: Pick<PurchasingService, 'getPurchaseTypes'>) {
  const types = useReply<Option[]>(
    async () => (await service.getPurchaseTypes()).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName })),
    [],
  )
  void types.ask()
  const offered = usePickList(types)
  /** For lists: the code itself, where its name is not known. */
  const shownAs = (code?: string) =>
    types.data.find(({ value }) => value === code)?.label ?? (code === normalPurchase.code ? normalPurchase.name : code)
  return {
    types,
    /** The user picks one, or none. `chosen` is looked up once the list has come, since the form may have come anew meanwhile. */
    pick: async (chosen: () => string | undefined) => pickOne('采购类型', await offered(), chosen()),
    /** For forms: nothing where there is no such type any more. */
    nameOf: (code?: string) => (types.data.length ? getOptNameById('value', 'label', code, types.data) : shownAs(code)),
    shownAs,
  }
}
