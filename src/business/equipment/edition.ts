import type { Option } from '@/kit/notices/pickOne'
import { deviceFiles, type DeviceFiles } from './files'
import type { Template, WorkQuery } from './records'
import { createEquipmentService, type EquipmentService } from './service'

/** What differs between the editions of the equipment screens. */
export interface EquipmentEdition {
  service: EquipmentService
  files: DeviceFiles
  /** Addresses of the pages for a device and for work on it. Undefined for the pages of the edition itself. */
  devicePage?: string
  workPage?: string
  /** Whether the edition has lists of past checks and repairs. */
  hasRecords: boolean

  /** Options for the state of the machine in a new check. Empty if it is not recorded. */
  checkStates: Option[]
  /** Additional fields in the request body of a new check, an open check, and an upkeep. */
  checkFields(template: Template, query: WorkQuery): object
  waitingCheckFields(template: Template): object
  upkeepFields(template: Template, query: WorkQuery): object
  /** Whether the tenant allows remarks on good items too. */
  remarksOnAll(): boolean
  /** Whether the tenant can open the files of a template. */
  showsTemplateFiles(): boolean
  /** Message after an upkeep was saved. Undefined if the page closes without one. */
  upkeepSaved?: string
}

const noFields = () => ({})
const planField = (_: Template, { infoUpkeepId }: WorkQuery) => ({ infoUpkeepId })

/** The standard edition, whose pages most others use. */
export const standardEquipment: EquipmentEdition = {
  service: createEquipmentService('/em'),
  files: deviceFiles,
  hasRecords: true,
  checkStates: [],
  checkFields: noFields,
  waitingCheckFields: noFields,
  upkeepFields: planField,
  remarksOnAll: () => false,
  showsTemplateFiles: () => false,
}

/** States of a machine during a check, which vantrel and lumbrisk record. */
export const runningStates: Option[] = [
  { value: '1', label: '停机' },
  { value: '2', label: '执行' },
]
