import type { Option } from '@/kit/notices/pickOne'
import { deviceFiles, type DeviceFiles } from './files'
import type { Template, WorkQuery } from './records'
import { createEquipmentService, type EquipmentService } from './service'

/** What an edition does in its own way with its equipment. */
export interface EquipmentEdition {
  service: EquipmentService
  files: DeviceFiles
  /** Where a device, and the work on one, open, if not on the edition's own pages. */
  devicePage?: string
  workPage?: string
  /** There are lists of past checks and repairs. */
  hasRecords: boolean

  /** What may be said of a machine in a new check. */
  checkStates: Option[]
  /** What is also sent with a new check, with one that was waiting, and with an upkeep. */
  checkFields(template: Template, query: WorkQuery): object
  waitingCheckFields(template: Template): object
  upkeepFields(template: Template, query: WorkQuery): object
  /** Some tenants remark on what is good too. */
  remarksOnAll(): boolean
  /** Some may look at the files of a template. */
  showsTemplateFiles(): boolean
  /** What is said once an upkeep is saved; nothing: the page just closes. */
  upkeepSaved?: string
}

const none = () => ({})
const byPlan = (_: Template, { infoUpkeepId }: WorkQuery) => ({ infoUpkeepId })

/** The standard edition, whose pages most others use. */
export const standardEquipment: EquipmentEdition = {
  service: createEquipmentService('/em'),
  files: deviceFiles,
  hasRecords: true,
  checkStates: [],
  checkFields: none,
  waitingCheckFields: none,
  upkeepFields: byPlan,
  remarksOnAll: () => false,
  showsTemplateFiles: () => false,
}

/** Whether a machine stood still or ran when it was checked; vantrel and lumbrisk ask for it. */
export const runningStates: Option[] = [
  { value: '1', label: '停机' },
  { value: '2', label: '执行' },
]
