import type { ArrivalLine } from '@/business/purchasing/records'
import { isSameId } from '@/utils/tool'
import { service } from '../service'

/** How the batches of a document get their numbers from the service. */
export interface Numbering {
  /** Lines with the same key share a number. */
  keyOf: (line: ArrivalLine) => string
  fetchNumbers: (count: number, vendorCode?: string) => Promise<string[]>
}

/** For an arrival: one number for each material. */
export const byMaterial: Numbering = {
  keyOf: ({ itemCode }) => itemCode,
  fetchNumbers: async (num, vendorCode = '') =>
    (await service.getSerialApi({ num, serialCode: 'MCBATCHNO', vendorCode })).data ?? [],
}

/** For a delivery note: one number for each line. */
export const byLine: Numbering = {
  keyOf: ({ id }) => id,
  fetchNumbers: async count => {
    const replies = await Promise.all(Array.from({ length: count }, () => service.getSerialApi({ num: 1, serialCode: 'SG01' })))
    return replies.flatMap(({ data }) => data?.slice(0, 1) ?? [])
  },
}

export const hasBatches = ({ batchControl }: ArrivalLine) => String(batchControl) === '1'
export const firstNumber = ({ batchNo }: ArrivalLine) => (batchNo ?? '').split(',')[0]
const needsNumber = (line: ArrivalLine) => hasBatches(line) && !line.batchNo && !line.batchNoInfoList?.length

const existingNumbers = (lines: ArrivalLine[], keyOf: Numbering['keyOf']) =>
  new Map(lines.filter(line => hasBatches(line) && line.batchNo).map(line => [keyOf(line), firstNumber(line)]))

/** Number of batch numbers that still have to be generated for the lines. */
export function countMissingNumbers(lines: ArrivalLine[], keyOf: Numbering['keyOf']) {
  const existing = existingNumbers(lines, keyOf)
  return new Set(lines.filter(line => needsNumber(line) && !existing.has(keyOf(line))).map(keyOf)).size
}

/** Replaces generated numbers by those that a colleague has stored meanwhile, since these are printed on the labels. */
export function adoptStoredNumbers(lines: ArrivalLine[], storedLines: ArrivalLine[], generatedNumbers: string[]) {
  for (const line of lines) {
    const storedLine = storedLines.find(({ id }) => isSameId(id, line.id))
    const isGenerated = !line.batchNoInfoList?.length && generatedNumbers.includes(line.batchNo ?? '')
    if (isGenerated && storedLine?.batchNo) line.batchNo = storedLine.batchNo
  }
}

export function assignNumbers(lines: ArrivalLine[], newNumbers: string[], keyOf: Numbering['keyOf']) {
  const numbers = existingNumbers(lines, keyOf)
  const unusedNumbers = [...newNumbers]
  for (const line of lines.filter(needsNumber)) {
    const number = numbers.get(keyOf(line)) ?? unusedNumbers.shift()
    if (!number) continue
    numbers.set(keyOf(line), number)
    line.batchNo = number
  }
}
