import { ignoreRefusal } from '@/kit/refused'
import { sideList, type SideList } from '@/kit/reply'
import { formatDate } from '@/utils/dates'
import { asTexts } from '../../common/asTexts'
import type { Storage } from '../../records'
import type { TaskWork } from '../task/useTaskWork'
import type { ReportHead } from './body'
import type { ReportEdition } from './edition'
import { cavitiesOf, type LineBasis } from './lines'
import type { OutputClass, OutputMaterial } from './records'
import { choicesFrom, listWorkers, type ToldChoices } from './told'

/** What a report is made of. */
export interface TaskReportBasis<Own> extends LineBasis {
  materials: OutputMaterial[]
  storages: SideList<Storage>
  /** The process of the task is in the middle of its route. */
  isMiddle: boolean
  /** Nobody chooses whether it goes to an inspection. */
  isCheckFixed: boolean
  /** The device belongs to the task. */
  isDeviceFixed: boolean
  choices: ToldChoices
  /** What is said of it at first. */
  head: ReportHead
  own: Own
}

const inOrder = (classes: OutputClass[]) => classes.sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))

/**
 * Without the units of a product, the classes of its process or the cavities of its mould, a report would say something else. It can
 * do without what is only chosen from.
 */
export async function loadReport<Own extends object>(work: TaskWork, edition: ReportEdition<Own>): Promise<TaskReportBasis<Own>> {
  const { service, basis } = work
  const { task, switches, settings } = basis.data!
  const { productionOrderCode, processCode, workShopCode, orderCode } = task
  const asked = edition.asked(task)

  async function askDevices() {
    if (settings.upDownMachine !== '1') return (await service.getDevices({ workShopCode, orderCode, productionOrderCode })).data
    const { data } = await service.getOnlineDevices()
    return data?.map(({ deviceId = '', deviceName }) => ({ itemCode: deviceId, itemName: deviceName }))
  }
  async function askClasses(materials: OutputMaterial[]) {
    if (!materials.length) return {}
    const of = { opCode: processCode, workShopCode, workshopCode: workShopCode, ...asked.classes }
    return (await service.getOutputClasses(materials.map(({ matCode }) => ({ matCode, ...of })))).data ?? {}
  }

  const [output, device, lastOfRoute, shift, devices, workers, storages] = await Promise.all([
    service.getOutput({ productionOrderCode }),
    service.getTaskDevice({ productionOrderCode }),
    service.isLastOfRoute({ productionOrderCode }),
    service.getCurrentShift({ processCode, ...asked.shift }).catch(ignoreRefusal),
    sideList(askDevices),
    listWorkers(service, { workShopCode, processCode }),
    choicesFrom(service.getStorages),
  ])
  const materials = (output.data?.processStockIn ?? []).map(material => asTexts(material, ['fixedUnit']))
  const [classes, { own, choices, ...begun }] = await Promise.all([
    askClasses(materials),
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
    classesOf: code => inOrder((classes[code] ?? []).map(entry => asTexts(entry, ['basicTypeCode', 'typeCode', 'isStockIn']))),
    modeCavity: cavitiesOf(task, device.data),
    storages,
    isMiddle,
    isCheckFixed: skipsInspection || !!switches.isExemption,
    isDeviceFixed: !!itemName,
    choices: { workers, devices, ...choices },
    head: {
      ...begun,
      isChecked: !skipsInspection && switches.isExemption === '1',
      isForEach: false,
      // Between two shifts, whoever names his shift also says of which day it was.
      date: shift?.data?.reportDate || (!shift?.data && choices?.shifts?.data.length ? '' : formatDate()),
      shift: shift?.data?.shiftName ?? '',
      device: itemCode ? { itemCode, itemName } : undefined,
    },
    own,
  }
}
