import { ref, toRaw } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import type { ActionQueue } from '@/kit/actionQueue'
import { firstFailure, type Rule } from '@/utils/rules'
import type { PlaceLabel } from '@/utils/readScan'
import { options, warehouseText } from '../../places'
import type { LiveService, LiveStockOutWork, WorkPlace } from '../service'
import { emptyWorkPlace, scanWarehouse, useWorkPlace } from '../useWorkPlace'
import { hasEntries } from './entries'

/**
 * Warehouse from which the goods of a document are issued and, for a processor, the warehouse that they are sent to. `reload`:
 * called after the user has changed the warehouse.
 */
export function useIssuePlaces(
  service: LiveService,
  {
    isSentOut,
    missingPlaceText,
    queue,
    reload,
  }: { isSentOut: boolean; missingPlaceText: string; queue: ActionQueue; reload: () => Promise<unknown> },
) {
  const workPlace = useWorkPlace(service)
  const { place } = workPlace
  const processor = ref<WorkPlace>({ ...emptyWorkPlace })

  const rules: Rule<void>[] = [
    [() => !place.value.warehouseCode, isSentOut ? '请先维护发料仓信息' : missingPlaceText],
    [() => isSentOut && !processor.value.warehouseCode, '请先维护委外仓库信息!'],
  ]

  const warehouses = async ({ factoryCode: facCode }: Pick<WorkPlace, 'factoryCode'>) =>
    options((await service.queryWarehouseListByType({ facCode, type: '2' })).data, 'sgCode', 'sgName')

  const byCode = (warehouseCode: string): WorkPlace => ({ ...emptyWorkPlace, warehouseCode })
  /** Looks up the names of a warehouse, since entries only contain its code. */
  async function findWarehouse(warehouseCode: string): Promise<WorkPlace> {
    for (const { value: factoryCode, label: factoryName } of await service.places.factories()) {
      const warehouse = (await warehouses({ factoryCode })).find(({ value }) => value === warehouseCode)
      if (warehouse) return { factoryCode, factoryName, warehouseCode, warehouseName: warehouse.label }
    }
    return byCode(warehouseCode)
  }
  async function restoreProcessor(warehouseCode: string) {
    const unnamedWarehouse = byCode(warehouseCode)
    processor.value = unnamedWarehouse
    const namedWarehouse = await findWarehouse(warehouseCode)
    // The user may have selected another warehouse in the meantime.
    if (toRaw(processor.value) === unnamedWarehouse) processor.value = namedWarehouse
  }

  /** Discards pending scans, which belong to the former warehouse, and reloads the document. */
  async function afterChange(dropEntries: () => void) {
    dropEntries()
    await reload()
    return true
  }

  let pendingChange: Promise<unknown> = Promise.resolve()
  function switchWarehouse(label: PlaceLabel) {
    // Close the picker, since the user scans the label instead.
    workPlace.picking.question.value?.answer()
    const change = queue.switchBasis(
      '仓库',
      async dropEntries => (await workPlace.switchWarehouse(label)) && afterChange(dropEntries),
    )
    pendingChange = change.catch(() => false)
    return change
  }

  return {
    workPlace,
    processor,
    /** Whether the user has no warehouse yet. Entries would belong to none, so an error message is shown. */
    lacksWarehouse() {
      if (!place.value.warehouseCode) showError('请先维护仓库信息!')
      return !place.value.warehouseCode
    },
    /**
     * Whether a warehouse is missing that new entries need: the user's or, for a processor, the destination. Shows an error
     * message if so.
     */
    lacksPlace() {
      const fault = firstFailure(rules, undefined)
      if (fault) showError(fault)
      return !!fault
    },
    /** Resolves when no label of a warehouse is being looked up. */
    untilWarehouseSwitched: () => pendingChange,
    chooseWarehouse: async () => (await workPlace.choose()) && afterChange(queue.dropEntries),
    switchWarehouse,
    /** Changes to a scanned warehouse. Other labels are ignored. */
    async scanWarehouse() {
      const label = await scanWarehouse()
      if (label) await switchWarehouse(label)
    },
    /**
     * Proposes a warehouse of the processor, unless the user has already selected one. If entries from an earlier visit were made
     * for another warehouse, that one is proposed.
     */
    proposeProcessor(work: LiveStockOutWork) {
      if (!isSentOut || processor.value.warehouseCode) return
      const defaultWarehouse = {
        factoryCode: work.defaultOsFactoryCode ?? '',
        factoryName: work.defaultOsFactoryName ?? '',
        warehouseCode: work.defaultOsWarehouseCode ?? '',
        warehouseName: work.defaultOsWarehouseName ?? '',
      }
      const enteredCode = work.stockOutWorkDetailVoList?.find(line => hasEntries(line) && line.osWarehouseCode)?.osWarehouseCode
      if (!enteredCode || enteredCode === defaultWarehouse.warehouseCode) processor.value = defaultWarehouse
      else void restoreProcessor(enteredCode)
    },
    /** All goods are sent to one warehouse. Asks for confirmation if some were entered for another one. */
    async confirmProcessor({ stockOutWorkDetailVoList: lines }: LiveStockOutWork) {
      if (!isSentOut) return true
      const codes = new Set((lines ?? []).filter(hasEntries).map(line => line.osWarehouseCode))
      const others = [...codes].filter(code => !!code && code !== processor.value.warehouseCode) as string[]
      if (!others.length) return true
      // The code is sufficient if the names do not load.
      const places = await Promise.all(others.map(code => findWarehouse(code).catch(() => byCode(code))))
      const otherNames = places.map(warehouseText).join('、')
      return askUser(`有物料是为${otherNames}录入的，出库后将全部发往${warehouseText(processor.value)}，是否继续？`)
    },
    async chooseProcessor() {
      const selectedWarehouse = await workPlace.pick(processor.value, undefined, { ...service.places, warehouses })
      if (selectedWarehouse) processor.value = selectedWarehouse
    },
  }
}
