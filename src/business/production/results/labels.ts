import { shortenNumbers } from '@/utils/decimal'
import type { Quantity, ReportedBatch } from '../records'

/**
 * Whether a quality class is good. Its name may be longer, such as "良品-二等". Batches without a class are not inspected, and
 * count as good.
 */
export const isGood = (quality?: string | null) => !quality || quality.startsWith('良品')

/** Batches that a common label can name. */
export const mergeable = (batches: ReportedBatch[]) => batches.filter(({ typeName }) => /^(良品|不良)/.test(typeName ?? ''))

/**
 * Quantity of a batch in both units. An auxiliary unit without a quantity is left out, since it would read like a part of the
 * main one.
 */
export function inBothUnits(main?: Quantity, unit?: string | null, second?: Quantity, secondUnit?: string | null) {
  const mainText = `${shortenNumbers(main ?? '--')} ${unit ?? ''}`.trim()
  return secondUnit && Number(second) ? `${mainText} / ${shortenNumbers(second)} ${secondUnit}` : mainText
}

/** Fields by which the print service finds a reported batch. */
export interface Labelled {
  id: string
  recordId?: string
  processCode?: string
}

const nodeOf = ({ processCode }: { processCode?: string }) => processCode

/** Label of a batch that went into stock. */
export const batchLabel = (proCode: string) => ({
  title: '生产任务',
  scene: '标识卡-APP',
  path: 'repRecordPrinter',
  nodeOf,
  queryOf: ({ recordId = '', id }: Labelled): Record<string, string> => ({ recordId, id, proCode }),
})

/** Common label for several batches. */
export const mergedLabel = (proCode: string, processCode?: string) => ({
  ...batchLabel(proCode),
  path: 'repRecordMergePrinter',
  nodeOf: () => processCode,
  queryOf: (batches: Labelled[]) => ({
    recordId: batches.map(({ recordId }) => recordId ?? '').join(','),
    id: batches.map(({ id }) => id).join(','),
    proCode,
  }),
})

/** Sheet for a batch that goes to a full inspection. */
export const checkSheet = {
  title: '全检任务',
  scene: '全检任务',
  path: 'printAllTask',
  nodeOf,
  queryOf: ({ id }: Labelled): Record<string, string> => ({ id }),
}

export const returnLabel = {
  title: '退料打印',
  // unconfirmed: the scene and the path
  scene: '退料',
  path: 'printReturnMaterial',
  queryOf: ({ id }: { id: string }) => ({ id }),
}
