import { pageLink } from '@/kit/pages/link'
import type { InspectionKind } from '../../kinds'

/**
 * The items of a task, one after the other, as seen from a list. A patrol comes with `type` in place of `standardType`, and may name
 * its time slot.
 */
export const taskItems = pageLink<{ id: string; standardType?: string; type?: 'IPQC'; taskSubId?: string }>(
  '../components/checkItem/index',
  '',
  { id: true },
)

/** For an edition in which "检验填报" leads there. */
export const toTaskItems = (kind: InspectionKind, id: string) => ({
  address: taskItems.address,
  given: kind === 'ipqc' ? { id, type: 'IPQC' } : { id, standardType: kind.toUpperCase() },
})

const kinds: Record<string, InspectionKind> = { IQC: 'iqc', FQC: 'fqc', OQC: 'oqc', FAI: 'fai' }
export const kindOf = ({ type, standardType = '' }: { type?: string; standardType?: string }): InspectionKind =>
  type ? 'ipqc' : (kinds[standardType] ?? 'fai')
