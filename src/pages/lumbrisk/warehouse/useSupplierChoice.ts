import type { InventoryService, Supplier } from '@/business/warehouse/service'
import { usePickList } from '@/components/form/usePickList'
import { placeBasis, type Place } from '@/components/places'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { actionQueueOf } from '@/kit/actionQueue'

/** Lets the user select the supplier where goods are stored. The warehouse is cleared, since each supplier has its own. */
export function useSupplierChoice(service: InventoryService) {
  const suppliers = useReply<Supplier[]>(async () => (await service.queryVendorList()).data, [])
  const pickSupplier = usePickList(suppliers)

  return async function chooseSupplier(goods: Place & Partial<Supplier>) {
    const options = (await pickSupplier()).map(({ supplyCode, supplyName }) => ({ value: supplyCode, label: supplyName }))
    const selectedSupplier = await pickOne('供应商', options, goods.supplyCode)
    if (!selectedSupplier || selectedSupplier.value === goods.supplyCode) return
    // Place labels that are still being looked up belong to the previous supplier.
    actionQueueOf(goods).chooseBasis(placeBasis)
    const emptyWarehouse = {
      warehouseCode: '',
      warehouseName: '',
      shelfAreaCode: '',
      shelfAreaName: '',
      shelfCode: '',
      shelfName: '',
    }
    Object.assign(goods, emptyWarehouse, { supplyCode: selectedSupplier.value, supplyName: selectedSupplier.label })
  }
}
