import type { ProductionSettings } from '@/business/production/workshop/records'
import type { RecordRight, ReportRecord } from '@/business/production/workshop/reported/records'

type Authority = Pick<ProductionSettings, 'reportAuthSwitch' | 'reportAuthPersonList'>

/** A record belongs to those who have reported it, and to a few who may correct all; or to everybody. What went to inspection is nobody's. */
export function rightTo(
  { itemType, repWorkAccount }: Pick<ReportRecord, 'itemType' | 'repWorkAccount'>,
  { reportAuthSwitch, reportAuthPersonList }: Authority,
  account = '',
): RecordRight {
  if (!itemType) return 'others'
  if (reportAuthSwitch !== '1') return 'all'
  const listed = (reportAuthPersonList ?? []).map(({ fullName }) => fullName?.split('/')[1])
  const owners = [...String(repWorkAccount ?? '').split(','), ...listed]
  return account && owners.includes(account) ? 'all' : 'others'
}
