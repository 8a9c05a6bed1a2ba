import { storedText } from '@/utils/decimal'
import type { Quantity, ReportedBatch } from '../records'

/** A class of quality may say more, such as "良品-二等". What was not inspected counts as good. */
export const isGood = (quality?: string | null) => !quality || quality.startsWith('良品')

/** Those that one label may name together. */
export const mergeable = (batches: ReportedBatch[]) => batches.filter(({ typeName }) => /^(良品|不良)/.test(typeName ?? ''))

/** How much there is of a batch, in both of its units. A unit without a figure would be read as a part of the other. */
export function inBothUnits(main?: Quantity, unit?: string | null, second?: Quantity, secondUnit?: string | null) {
  const counted = `${storedText(main ?? '--')} ${unit ?? ''}`.trim()
  return secondUnit && Number(second) ? `${counted} / ${storedText(second)} ${secondUnit}` : counted
}

/** A batch that was reported, as the print service finds it. */
export interface Labelled {
  id: string
  recordId?: string
  processCode?: string
}

const nodeOf = ({ processCode }: { processCode?: string }) => processCode

/** The label of a batch that was reported into stock. */
export const batchLabel = (proCode: string) => ({
  title: '生产任务',
  scene: '标识卡-APP',
  path: 'repRecordPrinter',
  nodeOf,
  given: ({ recordId = '', id }: Labelled): Record<string, string> => ({ recordId, id, proCode }),
})

/** One label for several. */
export const mergedLabel = (proCode: string, processCode?: string) => ({
  ...batchLabel(proCode),
  path: 'repRecordMergePrinter',
  nodeOf: () => processCode,
  given: (batches: Labelled[]) => ({
    recordId: batches.map(({ recordId }) => recordId ?? '').join(','),
    id: batches.map(({ id }) => id).join(','),
    proCode,
  }),
})

/** The sheet with which a batch goes to its full inspection. */
export const checkSheet = {
  title: '全检任务',
  scene: '全检任务',
  path: 'printAllTask',
  nodeOf,
  given: ({ id }: Labelled): Record<string, string> => ({ id }),
}

export const returnLabel = {
  title: '退料打印',
  // unconfirmed
  scene: '退料',
  path: 'printReturnMaterial',
  given: ({ id }: { id: string }) => ({ id }),
}
