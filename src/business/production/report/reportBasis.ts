import { loadOptionalList, useReply, type OptionalList } from '@/kit/reply'
import { numbersToStrings } from '../common/numbersToStrings'
import type { Device, MaterialUnit, ProcessSystem, Storage, TaskProducts } from '../records'
import { stepsService } from '../steps/service'
import { loadPlaces, type PlacesOf } from '../steps/units'
import type { StepsWork } from '../steps/useStepsWork'

/** Data that a report form depends on. */
export interface ReportBasis {
  system: ProcessSystem
  materials: TaskProducts
  /** Warehouses for good products and for rejects. */
  storages: { good: OptionalList<Storage>; rejects: OptionalList<Storage> }
  devices: OptionalList<Device>
  /** The units of a material, the main one first. */
  unitsOf: (materialCode: string) => MaterialUnit[]
  placesOf: PlacesOf
}

/** Lists of `TaskProducts`. */
export const productLists = ['materialStockIn', 'processStockIn', 'workOrderStockIn', 'workStepInfo'] as const

const isForRejects = ({ sgType }: Storage) => sgType === 'unqualified'

/** If no warehouse is marked for rejects, both lists contain all of them. */
function splitStorages(list: OptionalList<Storage>): ReportBasis['storages'] {
  const filtered = (matches: (storage: Storage) => boolean) => {
    const data = { get: () => (list.data.some(isForRejects) ? list.data.filter(matches) : list.data) }
    return Object.create(list, { data }) as OptionalList<Storage>
  }
  return { good: filtered(storage => !isForRejects(storage)), rejects: filtered(isForRejects) }
}

/** Default warehouse for rejects. Undefined if none is marked for them. */
export const rejectStorage = ({ storages }: ReportBasis) => storages.rejects.data.find(isForRejects)

/** Whether products pass a full inspection before they go into stock. */
export const isInspected = ({ system }: ReportBasis) => (system.isCheck || '0') !== '0'

/**
 * Loads the data of a report form. If a part fails, all of it does, since a quantity without the coefficient of its unit would be
 * wrong. Only lists to pick from may be missing. `alsoAsk`: loads what an edition also needs for each material.
 */
export async function loadBasis(
  { task, loadSystem, edition }: StepsWork,
  alsoAsk?: (materialCode: string) => Promise<unknown>,
): Promise<ReportBasis> {
  const { productionOrderCode } = task.data!
  /** By default 6 decimal places, as many as the service stores. */
  const places = useReply<PlacesOf>(loadPlaces, () => 6)
  const [system, materials, storages, devices] = await Promise.all([
    loadSystem(),
    stepsService.getMaterials({ productionOrderCode }),
    loadOptionalList(async () => (await stepsService.getStorages()).data),
    loadOptionalList(async () => (await stepsService.getDevices(edition.devicesQuery(task.data!))).data),
    places.ask(),
  ])
  const codes = new Set(productLists.flatMap(list => (materials.data?.[list] ?? []).map(({ matCode }) => matCode)))
  const units = new Map(
    await Promise.all(
      [...codes].map(async code => {
        const [{ data }] = await Promise.all([stepsService.getUnits({ itemCodes: [code], status: 'Y' }), alsoAsk?.(code)])
        return [code, (data ?? []).map(unit => numbersToStrings(unit, ['fixedUnit']))] as const
      }),
    ),
  )
  return {
    system,
    materials: {
      ...materials.data,
      workStepInfo: materials.data?.workStepInfo?.map(step => numbersToStrings(step, ['workStepId', 'workStepType'])),
    },
    storages: splitStorages(storages),
    devices,
    unitsOf: code => units.get(code) ?? [],
    placesOf: unitName => places.data(unitName),
  }
}
