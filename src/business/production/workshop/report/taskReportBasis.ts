import { ignoreReportedError } from '@/kit/reportedError'
import { loadOptionalList, type OptionalList } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { numbersToStrings } from '../../common/numbersToStrings'
import type { Storage } from '../../records'
import type { TaskWork } from '../task/useTaskWork'
import type { ReportHead } from './body'
import type { ReportEdition } from './edition'
import { cavitiesOf, type LineBasis } from './lines'
import type { OutputClass, OutputMaterial } from './records'
import { loadChoices, listWorkers, type SharedFieldLists } from './sharedFields'

/** Data that a report form depends on. */
export interface TaskReportBasis<Own> extends LineBasis {
  materials: OutputMaterial[]
  storages: OptionalList<Storage>
  /** Whether the process of the task is in the middle of its route. */
  isMiddle: boolean
  /** Whether the user cannot decide about the inspection. */
  isCheckFixed: boolean
  /** Whether the device is fixed by the task. */
  isDeviceFixed: boolean
  choices: SharedFieldLists
  /** Initial head of the report. */
  head: ReportHead
  ownFields: Own
}

const sorted = (classes: OutputClass[]) => classes.sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))

/**
 * Loads the data of a report form. Fails without the units, the quality classes or the cavities, since a report would be wrong.
 * Only lists to pick from may be missing.
 */
export async function loadReport<Own extends object>(work: TaskWork, edition: ReportEdition<Own>): Promise<TaskReportBasis<Own>> {
  const { service, basis } = work
  const { task, switches, settings } = basis.data!
  const { productionOrderCode, processCode, workShopCode, orderCode } = task
  const queries = edition.classAndShiftQuery(task)

  async function loadDevices() {
    if (settings.upDownMachine !== '1') return (await service.getDevices({ workShopCode, orderCode, productionOrderCode })).data
    const { data } = await service.getOnlineDevices()
    return data?.map(({ deviceId = '', deviceName }) => ({ itemCode: deviceId, itemName: deviceName }))
  }
  async function loadClasses(materials: OutputMaterial[]) {
    if (!materials.length) return {}
    const commonQuery = { opCode: processCode, workShopCode, workshopCode: workShopCode, ...queries.classes }
    return (await service.getOutputClasses(materials.map(({ matCode }) => ({ matCode, ...commonQuery })))).data ?? {}
  }

  const [output, device, lastOfRoute, shift, devices, workers, storages] = await Promise.all([
    service.getOutput({ productionOrderCode }),
    service.getTaskDevice({ productionOrderCode }),
    service.isLastOfRoute({ productionOrderCode }),
    service.getCurrentShift({ processCode, ...queries.shift }).catch(ignoreReportedError),
    loadOptionalList(loadDevices),
    listWorkers(service, { workShopCode, processCode }),
    loadChoices(service.getStorages),
  ])
  const materials = (output.data?.processStockIn ?? []).map(material => numbersToStrings(material, ['fixedUnit']))
  const [classes, { ownFields, choices, ...headDefaults }] = await Promise.all([
    loadClasses(materials),
    edition.begin({ service, task, settings, output: output.data ?? {}, device: device.data ?? {}, workers: workers.data }),
  ])

  const isMiddle = !lastOfRoute.data
  const skipsInspection = isMiddle && edition.skipsInspection(settings)
  const { productionEquip: itemCode = '', productionEquipName: itemName } = device.data ?? {}
  return {
    task,
    switches,
    settings,
    materials,
    classesOf: code =>
      sorted((classes[code] ?? []).map(entry => numbersToStrings(entry, ['basicTypeCode', 'typeCode', 'isStockIn']))),
    modeCavity: cavitiesOf(task, device.data),
    storages,
    isMiddle,
    isCheckFixed: skipsInspection || !!switches.isExemption,
    isDeviceFixed: !!itemName,
    choices: { workers, devices, ...choices },
    head: {
      ...headDefaults,
      isChecked: !skipsInspection && switches.isExemption === '1',
      isForEach: false,
      // Between two shifts the date stays empty, so that it is selected together with the shift.
      date: shift?.data?.reportDate || (!shift?.data && choices?.shifts?.data.length ? '' : formatDate()),
      shift: shift?.data?.shiftName ?? '',
      device: itemCode ? { itemCode, itemName } : undefined,
    },
    ownFields,
  }
}
