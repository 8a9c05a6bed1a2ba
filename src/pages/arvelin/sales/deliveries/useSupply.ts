import { computed } from 'vue'
import { limitsOf } from '@/business/sales/deliveries/limits'
import type { DeliveryLine, Warehouse } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { usePickList } from '@/components/form/usePickList'
import { pickEntry } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isNull, isSameId } from '@/utils/tool'
import { arvelinDeliveryService } from './service'

/** Warehouses and limits of a delivery, and the fields to show of its batches. */
export function useSupply() {
  const { service } = arvelinDeliveries

  const settings = useReply(async () => (await service.queryDeliverParamConfig()).data, {})
  const warehouses = useReply<Warehouse[]>(async () => (await service.queryDeliverStockList({})).data, [])
  const warehousesToPick = usePickList(warehouses)
  const batchFields = useReply<string[]>(async () => {
    const { data } = await arvelinDeliveryService.queryList()
    const setting = data?.list?.find(({ paramCode }) => paramCode === 'createDeliverOrderField')
    return setting?.paramValue?.split(',')
  }, [])
  for (const reply of [settings, warehouses, batchFields]) void reply.ask()

  return {
    settings,
    limits: computed(() => limitsOf(settings.data)),
    batchFields,
    pickWarehouse: async (warehouseCode?: string) =>
      pickEntry('发货仓库', await warehousesToPick(), ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }), warehouseCode),
    /**
     * Name of the warehouse of a line. The default warehouse of a product comes without its name, which is looked up in the list.
     */
    nameOf: ({ omDeliverstock, omDeliverstockcn }: DeliveryLine) =>
      isNull(omDeliverstockcn)
        ? (warehouses.data.find(({ sgCode }) => isSameId(sgCode, omDeliverstock))?.sgName ?? omDeliverstock)
        : String(omDeliverstockcn),
  }
}

export type Supply = ReturnType<typeof useSupply>
