import type { Option } from '@/kit/notices/pickOne'
import { standardMouldFiles, type MouldFiles } from './files'
import { createMouldService, standardLookups, type MouldService } from './service'

/** What an edition does in its own way with its moulds. */
export interface MouldEdition {
  service: MouldService
  files: MouldFiles
  /** The types of moulds stand below their materials, by which lists can be narrowed too. */
  hasMaterials: boolean
  /** How a repair can end. Nothing: nobody is asked. */
  repairResults: Option[]
  /** The same for an upkeep, which then also has a remark. */
  upkeepResults: Option[]
  /** The items of a spot check have remarks. */
  remarksOnItems: boolean
  /** Upkeep is done by those who look after the moulds, and by business managers; else by whoever sees it. */
  onlyPersonnelKeepsUp: boolean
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
  onlyPersonnelKeepsUp: true,
}

/** Vantrel and lumbrisk ask for less. */
export const newerMoulds: Omit<MouldEdition, 'service' | 'files'> = {
  hasMaterials: false,
  repairResults: [],
  upkeepResults: [],
  remarksOnItems: false,
  onlyPersonnelKeepsUp: false,
}
