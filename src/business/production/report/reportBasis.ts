import { sideList, useReply, type SideList } from '@/kit/reply'
import { asTexts } from '../common/asTexts'
import type { Device, MaterialUnit, ProcessSystem, Storage, TaskProducts } from '../records'
import { stepsService } from '../steps/service'
import { loadPlaces, type PlacesOf } from '../steps/units'
import type { StepsWork } from '../steps/useStepsWork'

/** What a report is made of. */
export interface ReportBasis {
  system: ProcessSystem
  materials: TaskProducts
  /** Where what is good may go, and where rejects. */
  storages: { good: SideList<Storage>; rejects: SideList<Storage> }
  devices: SideList<Device>
  /** The units of a material, the main one first. */
  unitsOf: (materialCode: string) => MaterialUnit[]
  placesOf: PlacesOf
}

/** The lists of what a task makes. */
export const productLists = ['materialStockIn', 'processStockIn', 'workOrderStockIn', 'workStepInfo'] as const

const isForRejects = ({ sgType }: Storage) => sgType === 'unqualified'

/** Where no warehouse is said to be for rejects, any may take them. */
function storagesFor(list: SideList<Storage>): ReportBasis['storages'] {
  const only = (isMeant: (storage: Storage) => boolean) => {
    const data = { get: () => (list.data.some(isForRejects) ? list.data.filter(isMeant) : list.data) }
    return Object.create(list, { data }) as SideList<Storage>
  }
  return { good: only(storage => !isForRejects(storage)), rejects: only(isForRejects) }
}

/** Nothing: somebody has to say where rejects go. */
export const rejectStorage = ({ storages }: ReportBasis) => storages.rejects.data.find(isForRejects)

/** Whether what is reported goes to a full inspection, and into stock only after it. */
export const isInspected = ({ system }: ReportBasis) => (system.isCheck || '0') !== '0'

/**
 * Comes as a whole, but for lists of which somebody may still pick: a quantity without the coefficient of its unit would be a wrong
 * one. `alsoAsk`: for what an edition has to know of each material besides.
 */
export async function loadBasis(
  { task, askSystem, edition }: StepsWork,
  alsoAsk?: (materialCode: string) => Promise<unknown>,
): Promise<ReportBasis> {
  const { productionOrderCode } = task.data!
  /** Without them, a quantity may have as many as the service keeps. */
  const places = useReply<PlacesOf>(loadPlaces, () => 6)
  const [system, materials, storages, devices] = await Promise.all([
    askSystem(),
    stepsService.getMaterials({ productionOrderCode }),
    sideList(async () => (await stepsService.getStorages()).data),
    sideList(async () => (await stepsService.getDevices(edition.devicesAsked(task.data!))).data),
    places.ask(),
  ])
  const codes = new Set(productLists.flatMap(list => (materials.data?.[list] ?? []).map(({ matCode }) => matCode)))
  const units = new Map(
    await Promise.all(
      [...codes].map(async code => {
        const [{ data }] = await Promise.all([stepsService.getUnits({ itemCodes: [code], status: 'Y' }), alsoAsk?.(code)])
        return [code, (data ?? []).map(unit => asTexts(unit, ['fixedUnit']))] as const
      }),
    ),
  )
  return {
    system,
    materials: {
      ...materials.data,
      workStepInfo: materials.data?.workStepInfo?.map(step => asTexts(step, ['workStepId', 'workStepType'])),
    },
    storages: storagesFor(storages),
    devices,
    unitsOf: code => units.get(code) ?? [],
    placesOf: unitName => places.data(unitName),
  }
}
