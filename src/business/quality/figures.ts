/*
 * Turns stored counts into captioned figures for charts, for a list of levels as well as for the
 * three quantities of a result; a tone is set only where the count is not zero.
 */
import type { Figure } from '@/components/charts/figure'
import { storedNumber } from '@/utils/decimal'
import { defectLevels, type LevelCounts } from './kinds'
import type { ResultFigures } from './records'

/**
 * A count for which `storedNumber` gives null or undefined is shown as "0".
 */
const countOf = (value: unknown) => String(storedNumber(value) ?? 0)

/** Number of defects by level. */
export const levelFigures = (counts: LevelCounts): Figure[] => figuresOf(defectLevels, counts)

/**
 * The tone depends on the number, not on the raw value: the string "0" is truthy, but
 * `Number("0")` is 0 and leaves the tone out, as do null and a missing field.
 */
export const figuresOf = <Field extends string>(
  levels: readonly { label: string; field: Field; tone?: Figure['tone'] }[],
  counts: Partial<Record<Field, number | string | null>>,
): Figure[] =>
  levels.map(({ label, field, tone }) => ({
    caption: label,
    value: countOf(counts[field]),
    tone: Number(counts[field]) ? tone : undefined,
  }))

/** Batch quantity, sample quantity, and number of bad samples. */
export const quantityFigures = ({ batchNum, sampleNum, sampleNonconformityNum }: ResultFigures): Figure[] => [
  { caption: '批次数量', value: countOf(batchNum) },
  { caption: '抽检数量', value: countOf(sampleNum) },
  { caption: '不合格数', value: countOf(sampleNonconformityNum), tone: Number(sampleNonconformityNum) ? 'bad' : undefined },
]
