import type { ArrivalLine } from '@/business/purchasing/records'
import { isSameId } from '@/utils/tool'
import { service } from '../service'

/** How the batches of a document get their numbers from the service. */
export interface Numbering {
  /** Lines of the same one share a number. */
  keyOf: (line: ArrivalLine) => string
  draw: (count: number, vendorCode?: string) => Promise<string[]>
}

/** On an arrival, each material has one. */
export const byMaterial: Numbering = {
  keyOf: ({ itemCode }) => itemCode,
  draw: async (num, vendorCode = '') => (await service.getSerialApi({ num, serialCode: 'MCBATCHNO', vendorCode })).data ?? [],
}

/** On a delivery note, each line. */
export const byLine: Numbering = {
  keyOf: ({ id }) => id,
  draw: async count => {
    const drawn = await Promise.all(Array.from({ length: count }, () => service.getSerialApi({ num: 1, serialCode: 'SG01' })))
    return drawn.flatMap(({ data }) => data?.slice(0, 1) ?? [])
  },
}

export const hasBatches = ({ batchControl }: ArrivalLine) => String(batchControl) === '1'
export const firstNumber = ({ batchNo }: ArrivalLine) => (batchNo ?? '').split(',')[0]
const needsNumber = (line: ArrivalLine) => hasBatches(line) && !line.batchNo && !line.batchNoInfoList?.length

const knownNumbers = (lines: ArrivalLine[], keyOf: Numbering['keyOf']) =>
  new Map(lines.filter(line => hasBatches(line) && line.batchNo).map(line => [keyOf(line), firstNumber(line)]))

/** How many numbers the lines still need. */
export function numbersNeeded(lines: ArrivalLine[], keyOf: Numbering['keyOf']) {
  const known = knownNumbers(lines, keyOf)
  return new Set(lines.filter(line => needsNumber(line) && !known.has(keyOf(line))).map(keyOf)).size
}

/** A colleague may have stored a line whose number was only `drawn` here: the labels of its goods bear his. */
export function takeStoredNumbers(lines: ArrivalLine[], stored: ArrivalLine[], drawn: string[]) {
  for (const line of lines) {
    const known = stored.find(({ id }) => isSameId(id, line.id))
    const isDrawn = !line.batchNoInfoList?.length && drawn.includes(line.batchNo ?? '')
    if (isDrawn && known?.batchNo) line.batchNo = known.batchNo
  }
}

export function giveNumbers(lines: ArrivalLine[], drawn: string[], keyOf: Numbering['keyOf']) {
  const known = knownNumbers(lines, keyOf)
  const left = [...drawn]
  for (const line of lines.filter(needsNumber)) {
    const number = known.get(keyOf(line)) ?? left.shift()
    if (!number) continue
    known.set(keyOf(line), number)
    line.batchNo = number
  }
}
