import { ref, toRaw } from 'vue'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import type { Turns } from '@/kit/turns'
import { firstFailure, type Rule } from '@/utils/rules'
import type { PlaceLabel } from '@/utils/readScan'
import { options, warehouseText } from '../../places'
import type { LiveService, LiveStockOutWork, WorkPlace } from '../service'
import { nowhere, scanWarehouse, useWorkPlace } from '../useWorkPlace'
import { hasEntries } from './entries'

/** Where the goods of a document leave, and for a processor to which of his warehouses they go. `reload`: other goods are there. */
export function useIssuePlaces(
  service: LiveService,
  { isSentOut, missing, turns, reload }: { isSentOut: boolean; missing: string; turns: Turns; reload: () => Promise<unknown> },
) {
  const workPlace = useWorkPlace(service)
  const { place } = workPlace
  const processor = ref<WorkPlace>({ ...nowhere })

  const rules: Rule<void>[] = [
    [() => !place.value.warehouseCode, isSentOut ? '请先维护发料仓信息' : missing],
    [() => isSentOut && !processor.value.warehouseCode, '请先维护委外仓库信息!'],
  ]

  const warehouses = async ({ factoryCode: facCode }: Pick<WorkPlace, 'factoryCode'>) =>
    options((await service.queryWarehouseListByType({ facCode, type: '2' })).data, 'sgCode', 'sgName')

  const byCode = (warehouseCode: string): WorkPlace => ({ ...nowhere, warehouseCode })
  /** Entries name their warehouse by its code alone. */
  async function named(warehouseCode: string): Promise<WorkPlace> {
    for (const { value: factoryCode, label: factoryName } of await service.places.factories()) {
      const found = (await warehouses({ factoryCode })).find(({ value }) => value === warehouseCode)
      if (found) return { factoryCode, factoryName, warehouseCode, warehouseName: found.label }
    }
    return byCode(warehouseCode)
  }
  async function enteredFor(warehouseCode: string) {
    const known = byCode(warehouseCode)
    processor.value = known
    const found = await named(warehouseCode)
    // He may have chosen another one meanwhile.
    if (toRaw(processor.value) === known) processor.value = found
  }

  /** What was scanned before lies elsewhere. */
  async function moved(leave: () => void) {
    leave()
    await reload()
    return true
  }

  let moving: Promise<unknown> = Promise.resolve()
  function take(label: PlaceLabel) {
    // He scans it instead of looking for it in the list.
    workPlace.picking.question.value?.answer()
    const taken = turns.turn('仓库', async leave => (await workPlace.scanned(label)) && moved(leave))
    moving = taken.catch(() => false)
    return taken
  }

  return {
    workPlace,
    processor,
    /** Whether the user was told that he works nowhere yet: his entries would belong to no warehouse. */
    lacksWarehouse() {
      if (!place.value.warehouseCode) refuse('请先维护仓库信息!')
      return !place.value.warehouseCode
    },
    /** The same before something is added, which also has to go somewhere. */
    lacksPlace() {
      const fault = firstFailure(rules, undefined)
      if (fault) refuse(fault)
      return !!fault
    },
    /** Ends when no label of a warehouse is on its way. */
    arrived: () => moving,
    chooseWarehouse: async () => (await workPlace.choose()) && moved(turns.leave),
    takeWarehouse: take,
    /** Other labels change nothing. */
    async scanWarehouse() {
      const label = await scanWarehouse()
      if (label) await take(label)
    },
    /** What the user has chosen himself stays, also what he has chosen on an earlier visit: his entries are kept for that. */
    proposeProcessor(work: LiveStockOutWork) {
      if (!isSentOut || processor.value.warehouseCode) return
      const proposed = {
        factoryCode: work.defaultOsFactoryCode ?? '',
        factoryName: work.defaultOsFactoryName ?? '',
        warehouseCode: work.defaultOsWarehouseCode ?? '',
        warehouseName: work.defaultOsWarehouseName ?? '',
      }
      const entered = work.stockOutWorkDetailVoList?.find(line => hasEntries(line) && line.osWarehouseCode)?.osWarehouseCode
      if (!entered || entered === proposed.warehouseCode) processor.value = proposed
      else void enteredFor(entered)
    },
    /** All goes to one processor. Where something was entered for another one, the user has to agree. */
    async mayGoToProcessor({ stockOutWorkDetailVoList: lines }: LiveStockOutWork) {
      if (!isSentOut) return true
      const codes = new Set((lines ?? []).filter(hasEntries).map(line => line.osWarehouseCode))
      const others = [...codes].filter(code => !!code && code !== processor.value.warehouseCode) as string[]
      if (!others.length) return true
      // The code says enough where the names do not come.
      const places = await Promise.all(others.map(code => named(code).catch(() => byCode(code))))
      const before = places.map(warehouseText).join('、')
      return askUser(`有物料是为${before}录入的，出库后将全部发往${warehouseText(processor.value)}，是否继续？`)
    },
    async chooseProcessor() {
      const chosen = await workPlace.pick(processor.value, undefined, { ...service.places, warehouses })
      if (chosen) processor.value = chosen
    },
  }
}
