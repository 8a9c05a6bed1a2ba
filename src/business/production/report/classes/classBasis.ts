import type { BatchProperty } from '@/components/batches/properties'
import { loadOrReload, loadOptionalList, type OptionalList } from '@/kit/reply'
import type { Worker } from '../../records'
import { stepsService } from '../../steps/service'
import type { StepsWork } from '../../steps/useStepsWork'
import { loadBasis, type ReportBasis } from '../reportBasis'
import type { ClassReportEdition } from './edition'
import type { WorkStep } from './report'
import { classService, type DeviceMode, type QualityClass, type Shift } from './service'

/** Data that a report form with the quality classes of the process depends on. */
export interface ClassBasis extends ReportBasis {
  classes: QualityClass[]
  /** Batch properties by material code. */
  properties: Map<string, OptionalList<BatchProperty>>
  /** Work steps of the task. One of them is reported at a time. */
  workSteps: WorkStep[]
  workers: OptionalList<Worker>
  shifts: OptionalList<Shift>
  deviceModes: OptionalList<DeviceMode>
}

export const propertiesOf = ({ properties }: Pick<ClassBasis, 'properties'>, materialCode: string) =>
  properties.get(materialCode)?.data ?? []

/**
 * Whether the row of a picker is shown. It is only hidden if there is nothing to pick; a list that failed to load is loaded again
 * when the picker opens.
 */
export const isOffered = ({ data, state }: OptionalList<unknown>) => data.length > 0 || state !== 'answered'

export async function loadClassBasis(work: StepsWork, { inputs, getClasses }: ClassReportEdition): Promise<ClassBasis> {
  const task = work.task.data!
  const { workShopCode, processCode } = task
  const properties: ClassBasis['properties'] = new Map()
  const loadList = <Entry>(ask: () => Promise<{ data: Entry[] | null }>, isNeeded = true) =>
    loadOptionalList(async () => (isNeeded ? (await ask()).data : []))
  const [basis, classes, workers, shifts, deviceModes] = await Promise.all([
    loadBasis(work, async code => {
      const list = await loadOptionalList(async () => (await classService.getProperties([code])).data?.[0]?.projectJson)
      properties.set(code, list)
    }),
    getClasses(task),
    loadList(() => stepsService.getWorkers({ workShopCode, processCode })),
    loadList(classService.getShifts, inputs.includes('shift')),
    loadList(classService.getDeviceModes, inputs.includes('deviceMode')),
    loadOrReload(work.feeding),
  ])
  return {
    ...basis,
    classes,
    properties,
    workSteps: (inputs.includes('workStep') && basis.materials.workStepInfo) || [],
    workers,
    shifts,
    deviceModes,
  }
}
