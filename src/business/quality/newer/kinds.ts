import type { Inspection } from './records'

/** The lists of the newer inspections by their word in addresses. */
export const inspectionFolders = {
  iqc: { title: '来料检验', standardType: 'IQC' },
  oqc: { title: '出货检验', standardType: 'OQC' },
  fqc: { title: '完工检验', standardType: 'FQC' },
  pqc: { title: '过程检验', standardType: 'PQC', checkPoint: 'FI' },
  /** Inspected again and again while the goods are made. */
  ipqc: { title: '过程巡检', standardType: 'PQC', checkPoint: 'PI' },
} as const

export type InspectionFolder = keyof typeof inspectionFolders
export const allFolders = Object.keys(inspectionFolders) as InspectionFolder[]

/** The list in which an inspection stands. */
export function folderOf({ standardType, checkPoint }: Pick<Inspection, 'standardType' | 'checkPoint'>): InspectionFolder {
  if (standardType === 'PQC') return checkPoint === 'FI' ? 'pqc' : 'ipqc'
  return allFolders.find(folder => inspectionFolders[folder].standardType === standardType) ?? 'iqc'
}

const statusTypes: Record<string, string> = { DRL: 'warning', DJY: 'warning', YWC: 'success', YZF: 'info' }
/** The colour of each state of an inspection, or of one of its periods; any other is blue. */
export const statusType = (status = '') => statusTypes[status] ?? 'primary'

/** What is booked with the result of an inspection, of a period or of a whole patrol, from whatever page. */
export const resultOf = ({ id }: { id?: string }) => `检验结果 ${id}`

/** How much there is of what is inspected. A period may leave that to its patrol, or say 0. */
export const batchOf = ({ batchNum }: Pick<Inspection, 'batchNum'>, patrol?: Pick<Inspection, 'batchNum'>) =>
  Number(batchNum) ? batchNum : (patrol?.batchNum ?? batchNum)

/** Done. */
export const isDone = ({ taskStatus }: { taskStatus?: string }) => taskStatus === 'YWC'
