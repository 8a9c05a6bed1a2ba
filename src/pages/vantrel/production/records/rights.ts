import type { ProductionSettings } from '@/business/production/workshop/records'
import type { RecordRight, ReportRecord } from '@/business/production/workshop/reported/records'

type Authority = Pick<ProductionSettings, 'reportAuthSwitch' | 'reportAuthPersonList'>

/**
 * Right to change a record. Everyone has it, or only its reporters and the listed people. Nobody has it once the goods went to
 * inspection.
 */
export function rightTo(
  { itemType, repWorkAccount }: Pick<ReportRecord, 'itemType' | 'repWorkAccount'>,
  { reportAuthSwitch, reportAuthPersonList }: Authority,
  account = '',
): RecordRight {
  if (!itemType) return 'others'
  if (reportAuthSwitch !== '1') return 'all'
  const listedAccounts = (reportAuthPersonList ?? []).map(({ fullName }) => fullName?.split('/')[1])
  const owners = [...String(repWorkAccount ?? '').split(','), ...listedAccounts]
  return account && owners.includes(account) ? 'all' : 'others'
}
