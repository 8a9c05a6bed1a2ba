/*
 * Gathers what a delivery form needs from the service: settings, warehouses and the names of the
 * batch fields to show. The three are asked as soon as this is called and nobody waits for them,
 * so until an answer comes readers see the empty object or list given as a start. Limits follow
 * the settings by themselves.
 */
import { computed } from 'vue'
import { limitsOf } from '@/business/sales/deliveries/limits'
import type { DeliveryLine, Warehouse } from '@/business/sales/deliveries/records'
import { arvelinDeliveries } from '@/business/sales/editions/arvelin'
import { usePickList } from '@/components/form/usePickList'
import { pickEntry } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isNull, isSameId } from '@/utils/tool'
import { arvelinDeliveryService } from './service'

/** From where a delivery can leave, what its lines have to keep to, and what is shown of their batches. */
export function useSupply() {
  const { service } = arvelinDeliveries

  const settings = useReply(async () => (await service.queryDeliverParamConfig()).data, {})
  const warehouses = useReply<Warehouse[]>(async () => (await service.queryDeliverStockList({})).data, [])
  const warehousesToPick = usePickList(warehouses)
  const batchFields = useReply<string[]>(async () => {
    const { data } = await arvelinDeliveryService.queryList()
    // The setting is sought by its code among the one page of at most 100 that `queryList` asks
    // for. A value "a,b" becomes ['a', 'b'], with no trimming around the comma.
    const setting = data?.list?.find(({ paramCode }) => paramCode === 'createDeliverOrderField')
    return setting?.paramValue?.split(',')
  }, [])
  for (const reply of [settings, warehouses, batchFields]) void reply.ask()

  return {
    settings,
    limits: computed(() => limitsOf(settings.data)),
    batchFields,
    // Waits for the list of warehouses before it offers the choice, with `chosen` as the one
    // picked so far.
    pickWarehouse: async (chosen?: string) =>
      pickEntry('发货仓库', await warehousesToPick(), ({ sgCode, sgName }) => ({ value: sgCode, label: sgName }), chosen),
    /** The usual warehouse of a product comes without its name. */
    nameOf: ({ omDeliverstock, omDeliverstockcn }: DeliveryLine) =>
      isNull(omDeliverstockcn)
        ? (warehouses.data.find(({ sgCode }) => isSameId(sgCode, omDeliverstock))?.sgName ?? omDeliverstock)
        : String(omDeliverstockcn),
  }
}

export type Supply = ReturnType<typeof useSupply>
