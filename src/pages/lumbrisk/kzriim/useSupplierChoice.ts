import type { InventoryService, Supplier } from '@/business/warehouse/service'
import { usePickList } from '@/components/form/usePickList'
import { placeBasis, type Place } from '@/components/places'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { turnsOf } from '@/kit/turns'

/** Lets the user pick the supplier with whom goods lie. Each supplier has warehouses of its own. */
export function useSupplierChoice(service: InventoryService) {
  const suppliers = useReply<Supplier[]>(async () => (await service.queryVendorList()).data, [])
  const pickSupplier = usePickList(suppliers)

  return async function vendorConfirm(goods: Place & Partial<Supplier>) {
    const options = (await pickSupplier()).map(({ supplyCode, supplyName }) => ({ value: supplyCode, label: supplyName }))
    const chosen = await pickOne('供应商', options, goods.supplyCode)
    if (!chosen || chosen.value === goods.supplyCode) return
    // A label that is still looked up belongs to the supplier before.
    turnsOf(goods).settled(placeBasis)
    const below = { warehouseCode: '', warehouseName: '', shelfAreaCode: '', shelfAreaName: '', shelfCode: '', shelfName: '' }
    Object.assign(goods, below, { supplyCode: chosen.value, supplyName: chosen.label })
  }
}
