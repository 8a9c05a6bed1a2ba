import type { Option } from '@/kit/notices/pickOne'
import { standardMouldFiles, type MouldFiles } from './files'
import { createMouldService, standardLookups, type MouldService } from './service'

/** What differs between the editions of the mould screens. */
export interface MouldEdition {
  service: MouldService
  files: MouldFiles
  /** Whether mould types are grouped by material. Lists then have a filter for the material too. */
  hasMaterials: boolean
  /** Options for the result of a repair. Empty if it is not recorded. */
  repairResults: Option[]
  /** Options for the result of an upkeep. Empty if neither the result nor a remark is recorded. */
  upkeepResults: Option[]
  /** Whether the items of a spot check have remarks. */
  remarksOnItems: boolean
  /** Whether only the mould personnel and business managers can carry out upkeep. Otherwise every user can. */
  isUpkeepRestricted: boolean
}

export const standardMoulds: MouldEdition = {
  service: createMouldService('/mt', '/mt/external', standardLookups('/mt/external')),
  files: standardMouldFiles,
  hasMaterials: true,
  repairResults: [
    { value: '1', label: '正常' },
    { value: '2', label: '大修' },
    { value: '3', label: '报废' },
  ],
  upkeepResults: [
    { value: '1', label: '正常' },
    { value: '2', label: '异常' },
  ],
  remarksOnItems: true,
  isUpkeepRestricted: true,
}

/** Moulds in vantrel and lumbrisk, which record less. */
export const newerMoulds: Omit<MouldEdition, 'service' | 'files'> = {
  hasMaterials: false,
  repairResults: [],
  upkeepResults: [],
  remarksOnItems: false,
  isUpkeepRestricted: false,
}
