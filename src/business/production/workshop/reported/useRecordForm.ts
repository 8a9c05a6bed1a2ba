import { useSheet } from '@/components/useSheet'
import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type SideList } from '@/kit/reply'
import { renewTyped } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import { asTexts } from '../../common/asTexts'
import { takesOver } from '../../common/takesOver'
import type { Storage } from '../../records'
import type { CountingRules } from '../quantities/counted'
import { choicesFrom, listWorkers } from '../report/told'
import { draftOf, type Changing, type RecordDraft } from './change'
import type { RecordEdition } from './edition'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/** A record that is corrected, with all that this depends on. */
export interface OpenRecord extends Changing {
  units: ProductUnits[]
  rules: CountingRules
  storages: SideList<Storage>
}

/**
 * The form for a record opens once all has come that its figures depend on. The last record that was tapped counts. `renewed`: gives
 * it as it is now.
 */
export function useRecordForm(
  { service, getUnits, hasGroups }: RecordEdition,
  renewed: (record: ReportRecord) => Promise<ReportRecord | undefined>,
) {
  const { shown } = usePage()
  const sheet = useSheet<OpenRecord>()

  const loaded = useReply<OpenRecord | null, ReportRecord>(
    async tapped => {
      const { matCode = '', processCode, productionOrderCode = '', workShopCode, orderCode } = tapped
      const [record = tapped, switches, { data: units }, devices, shifts, storages, groups, workers] = await Promise.all([
        renewed(tapped),
        service.getSwitches({ processCode, productionOrderCode }),
        getUnits({ itemCodes: [matCode], status: 'Y' }),
        choicesFrom(() => service.getDevices({ workShopCode, orderCode, productionOrderCode })),
        choicesFrom(service.getShifts),
        choicesFrom(service.getStorages),
        hasGroups ? choicesFrom(service.getGroups) : undefined,
        listWorkers(service, { workShopCode, processCode }),
      ])
      if (!switches.data) refuse('获取系统设置信息失败')
      const { repMode, repPallets } = asTexts(switches.data ?? {})
      return {
        record,
        units: units ?? [],
        draft: draftOf(record, units ?? []),
        rules: { repMode, repPallets, measures: true },
        choices: { shifts, groups, workers, devices },
        storages,
      }
    },
    null,
    found => shown.value && sheet.open(found),
  )

  return Object.assign(sheet, {
    load: (record: ReportRecord) => duringLoading(loaded.ask(record)),
    /**
     * Somebody else has corrected it since it was opened: what he has changed comes into the form, and the user looks at that first.
     */
    takesOver(record: ReportRecord, draft: RecordDraft): boolean {
      const { draft: before, units, ...opened } = sheet.subject!
      const now = draftOf(record, units)
      sheet.subject = { ...opened, units, record, draft: now }
      // Each of these fields stands for itself, while the figures follow from one another.
      renewTyped(draft.told, before.told, deepClone(now.told))
      return takesOver(draft, before, now)
    },
    /** The user has turned to something else before it came. */
    giveUp: loaded.reset,
  })
}
