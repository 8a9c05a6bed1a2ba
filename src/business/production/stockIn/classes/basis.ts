/*
 * Gathers what a report by quality classes needs on top of the general stock-in basis. The
 * requests run together, and if one rejects, the whole load rejects, so a caller never gets a
 * partial basis.
 */
import type { BatchProperty } from '@/components/batches/properties'
import { renew } from '@/kit/reply'
import type { Worker } from '../../records'
import { reporting } from '../../report/service'
import type { ReportWork } from '../../report/useReportWork'
import { loadStockIn, type StockInBasis } from '../basis'
import type { ClassStockIn } from '../classEdition'
import { classReporting, type DeviceMode, type QualityClass, type Shift } from './service'

/** What a report in the classes of quality of a process is made of. */
export interface ClassBasis extends StockInBasis {
  classes: QualityClass[]
  /** What is known of each batch of a material. */
  propertiesOf: (materialCode: string) => BatchProperty[]
  workers: Worker[]
  /**
   * Empty if `asks` does not include "shift", since they are not requested then.
   */
  shifts: Shift[]
  deviceModes: DeviceMode[]
}

export async function loadClassStockIn(work: ReportWork, { asks, getClasses }: ClassStockIn): Promise<ClassBasis> {
  const task = work.task.data!
  const { workShopCode, processCode } = task
  // Filled by the callback below, which `loadStockIn` awaits for each distinct material code, so
  // it is complete before `propertiesOf` can read it.
  const properties = new Map<string, BatchProperty[]>()
  // The last promise, which renews `work.feeding`, is awaited with the others but has no name
  // here, because its result is not used.
  const [basis, classes, workers, shifts, deviceModes] = await Promise.all([
    loadStockIn(work, async code => {
      const { data } = await classReporting.getProperties([code])
      properties.set(code, data?.[0]?.projectJson ?? [])
    }),
    getClasses(task),
    reporting.getWorkers({ workShopCode, processCode }),
    asks.includes('shift') ? classReporting.getShifts() : undefined,
    asks.includes('deviceMode') ? classReporting.getDeviceModes() : undefined,
    renew(work.feeding),
  ])
  return {
    ...basis,
    classes,
    propertiesOf: code => properties.get(code) ?? [],
    workers: workers.data ?? [],
    shifts: shifts?.data ?? [],
    deviceModes: deviceModes?.data ?? [],
  }
}
