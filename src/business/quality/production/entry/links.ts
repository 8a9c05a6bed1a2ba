import { pageLink } from '@/kit/pages/link'
import type { InspectionKind } from '../../kinds'

/**
 * Entry page for the items of a task, with an address relative to a list. For a patrol, `type` is set instead of `standardType`,
 * and optionally the time slot.
 */
export const taskItems = pageLink<{ id: string; standardType?: string; type?: 'IPQC'; taskSubId?: string }>(
  '../components/checkItem/index',
  '',
  { id: true },
)

/** Entry page for a task, as `entry` of an edition returns it. */
export const itemEntryPage = (kind: InspectionKind, id: string) => ({
  address: taskItems.address,
  query: kind === 'ipqc' ? { id, type: 'IPQC' } : { id, standardType: kind.toUpperCase() },
})

const kinds: Record<string, InspectionKind> = { IQC: 'iqc', FQC: 'fqc', OQC: 'oqc', FAI: 'fai' }
export const kindOf = ({ type, standardType = '' }: { type?: string; standardType?: string }): InspectionKind =>
  type ? 'ipqc' : (kinds[standardType] ?? 'fai')
