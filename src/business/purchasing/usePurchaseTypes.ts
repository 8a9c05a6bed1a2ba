import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { getOptNameById } from '@/utils/dictionaries'
import type { PurchasingService } from './service'

export const normalPurchase = { code: 'NORMAL', name: '普通采购' }

/** Purchase types of orders and arrivals. */
export function usePurchaseTypes(service: Pick<PurchasingService, 'getPurchaseTypes'>) {
  const types = useReply<Option[]>(
    async () => (await service.getPurchaseTypes()).data?.map(({ enCode, fullName }) => ({ value: enCode, label: fullName })),
    [],
  )
  void types.ask()
  const loadTypes = usePickList(types)
  /** Name of a purchase type for lists. Falls back to the code. */
  const nameOrCodeOf = (code?: string) =>
    types.data.find(({ value }) => value === code)?.label ?? (code === normalPurchase.code ? normalPurchase.name : code)
  return {
    types,
    /**
     * Lets the user pick a purchase type. `currentType` is called after the types are loaded, since the form may have been
     * reloaded by then.
     */
    pick: async (currentType: () => string | undefined) => pickOne('采购类型', await loadTypes(), currentType()),
    /** Name of a purchase type for forms. Empty if the type no longer exists. */
    nameOf: (code?: string) => (types.data.length ? getOptNameById('value', 'label', code, types.data) : nameOrCodeOf(code)),
    nameOrCodeOf,
  }
}
