import type { BatchProperty } from '@/components/batches/properties'
import { renew, sideList, type SideList } from '@/kit/reply'
import type { Worker } from '../../records'
import { stepsService } from '../../steps/service'
import type { StepsWork } from '../../steps/useStepsWork'
import { loadBasis, type ReportBasis } from '../reportBasis'
import type { ClassReportEdition } from './edition'
import type { WorkStep } from './report'
import { classService, type DeviceMode, type QualityClass, type Shift } from './service'

/** What a report in the classes of quality of a process is made of. */
export interface ClassBasis extends ReportBasis {
  classes: QualityClass[]
  /** What is known of each batch, by its material. */
  properties: Map<string, SideList<BatchProperty>>
  /** Of which one is reported at a time. */
  workSteps: WorkStep[]
  workers: SideList<Worker>
  shifts: SideList<Shift>
  deviceModes: SideList<DeviceMode>
}

export const propertiesOf = ({ properties }: Pick<ClassBasis, 'properties'>, materialCode: string) =>
  properties.get(materialCode)?.data ?? []

/** A row for what is picked stays away only where there is nothing to pick: one that did not come is asked for there. */
export const isOffered = ({ data, state }: SideList<unknown>) => data.length > 0 || state !== 'answered'

export async function loadClassBasis(work: StepsWork, { asks, getClasses }: ClassReportEdition): Promise<ClassBasis> {
  const task = work.task.data!
  const { workShopCode, processCode } = task
  const properties: ClassBasis['properties'] = new Map()
  const listed = <Entry>(ask: () => Promise<{ data: Entry[] | null }>, isAsked = true) =>
    sideList(async () => (isAsked ? (await ask()).data : []))
  const [basis, classes, workers, shifts, deviceModes] = await Promise.all([
    loadBasis(work, async code => {
      const list = await sideList(async () => (await classService.getProperties([code])).data?.[0]?.projectJson)
      properties.set(code, list)
    }),
    getClasses(task),
    listed(() => stepsService.getWorkers({ workShopCode, processCode })),
    listed(classService.getShifts, asks.includes('shift')),
    listed(classService.getDeviceModes, asks.includes('deviceMode')),
    renew(work.feeding),
  ])
  return {
    ...basis,
    classes,
    properties,
    workSteps: (asks.includes('workStep') && basis.materials.workStepInfo) || [],
    workers,
    shifts,
    deviceModes,
  }
}
