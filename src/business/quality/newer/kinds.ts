import type { Inspection } from './records'

/** Lists of the newer inspections, by their folder name in addresses. */
export const inspectionFolders = {
  iqc: { title: '来料检验', standardType: 'IQC' },
  oqc: { title: '出货检验', standardType: 'OQC' },
  fqc: { title: '完工检验', standardType: 'FQC' },
  pqc: { title: '过程检验', standardType: 'PQC', checkPoint: 'FI' },
  /** Patrols: inspected several times during production. */
  ipqc: { title: '过程巡检', standardType: 'PQC', checkPoint: 'PI' },
} as const

export type InspectionFolder = keyof typeof inspectionFolders
export const allFolders = Object.keys(inspectionFolders) as InspectionFolder[]

/** List that an inspection belongs to. */
export function folderOf({ standardType, checkPoint }: Pick<Inspection, 'standardType' | 'checkPoint'>): InspectionFolder {
  if (standardType === 'PQC') return checkPoint === 'FI' ? 'pqc' : 'ipqc'
  return allFolders.find(folder => inspectionFolders[folder].standardType === standardType) ?? 'iqc'
}

const statusTypes: Record<string, string> = { DRL: 'warning', DJY: 'warning', YWC: 'success', YZF: 'info' }
/** Badge colour by status of an inspection or period. Any other status is blue. */
export const statusType = (status = '') => statusTypes[status] ?? 'primary'

/** Subject of a booking: the result of an inspection, period or patrol, the same on all pages. */
export const resultSubject = ({ id }: { id?: string }) => `检验结果 ${id}`

/** Batch quantity of an inspection or period. Taken from the patrol if a period has none, or 0. */
export const batchOf = ({ batchNum }: Pick<Inspection, 'batchNum'>, patrol?: Pick<Inspection, 'batchNum'>) =>
  Number(batchNum) ? batchNum : (patrol?.batchNum ?? batchNum)

export const isDone = ({ taskStatus }: { taskStatus?: string }) => taskStatus === 'YWC'
