import { asTexts } from '../common/asTexts'
import type { Device, MaterialUnit, ProcessSystem, StockInMaterials, Storage } from '../records'
import { reporting } from '../report/service'
import { loadPlaces, type PlacesOf } from '../report/units'
import type { ReportWork } from '../report/useReportWork'

/** What a report is made of. */
export interface StockInBasis {
  system: ProcessSystem
  materials: StockInMaterials
  /** Where what is good may go, and where rejects. */
  storages: { good: Storage[]; rejects: Storage[] }
  devices: Device[]
  /** The units of a material, the main one first. */
  unitsOf: (materialCode: string) => MaterialUnit[]
  placesOf: PlacesOf
}

/** The lists of what a task makes. */
export const productLists = ['materialStockIn', 'processStockIn', 'workOrderStockIn', 'workStepInfo'] as const

const isForRejects = ({ sgType }: Storage) => sgType === 'unqualified'

/** Where no warehouse is said to be for rejects, any may take them. */
function storagesFor(all: Storage[]) {
  if (!all.some(isForRejects)) return { good: all, rejects: all }
  return { good: all.filter(storage => !isForRejects(storage)), rejects: all.filter(isForRejects) }
}

/** Nothing: somebody has to say where rejects go. */
export const rejectStorage = ({ storages }: StockInBasis) => storages.rejects.find(isForRejects)

/** Whether what is reported goes to a full inspection, and into stock only after it. */
export const isInspected = ({ system }: StockInBasis) => (system.isCheck || '0') !== '0'

/**
 * Comes as a whole: a quantity without the coefficient of its unit would be a wrong one. `alsoAsk`: for what an edition has to know of
 * each material besides.
 */
export async function loadStockIn(
  { task, askSystem, edition }: ReportWork,
  alsoAsk?: (materialCode: string) => Promise<unknown>,
): Promise<StockInBasis> {
  const { productionOrderCode } = task.data!
  const [system, materials, storages, devices, placesOf] = await Promise.all([
    askSystem(),
    reporting.getMaterials({ productionOrderCode }),
    reporting.getStorages(),
    reporting.getDevices(edition.devicesAsked(task.data!)),
    loadPlaces(),
  ])
  const codes = new Set(productLists.flatMap(list => (materials.data?.[list] ?? []).map(({ matCode }) => matCode)))
  const units = new Map(
    await Promise.all(
      [...codes].map(async code => {
        const [{ data }] = await Promise.all([reporting.getUnits({ itemCodes: [code], status: 'Y' }), alsoAsk?.(code)])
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
    storages: storagesFor(storages.data ?? []),
    devices: devices.data ?? [],
    unitsOf: code => units.get(code) ?? [],
    placesOf,
  }
}
