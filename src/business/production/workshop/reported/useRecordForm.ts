import { useSheet } from '@/components/useSheet'
import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type SideList } from '@/kit/reply'
import { renewTyped } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import { asTexts } from '../../common/asTexts'
import { mergeRemoteChanges } from '../../common/takesOver'
import type { Storage } from '../../records'
import type { CountingRules } from '../quantities/counted'
import { choicesFrom, listWorkers } from '../report/told'
import { draftOf, type Changing, type RecordDraft } from './change'
import type { RecordEdition } from './edition'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/** A record that is being corrected, with the data that its form depends on. */
export interface OpenRecord extends Changing {
  units: ProductUnits[]
  rules: CountingRules
  storages: SideList<Storage>
}

/**
 * Form to correct a record. It opens when all data that its figures depend on has loaded. If several records are tapped, the last
 * one counts. `loadCurrent`: loads the current state of a record.
 */
export function useRecordForm(
  { service, getUnits, hasGroups }: RecordEdition,
  loadCurrent: (record: ReportRecord) => Promise<ReportRecord | undefined>,
) {
  const { shown } = usePage()
  const sheet = useSheet<OpenRecord>()

  const recordReply = useReply<OpenRecord | null, ReportRecord>(
    async tappedRecord => {
      const { matCode = '', processCode, productionOrderCode = '', workShopCode, orderCode } = tappedRecord
      const [record = tappedRecord, switches, { data: units }, devices, shifts, storages, groups, workers] = await Promise.all([
        loadCurrent(tappedRecord),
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
    openRecord => shown.value && sheet.open(openRecord),
  )

  return Object.assign(sheet, {
    load: (record: ReportRecord) => duringLoading(recordReply.ask(record)),
    /**
     * Merges corrections that somebody else has made since the form was opened. Returns true if there are any; the user is then
     * asked to check them first.
     */
    mergeChanges(record: ReportRecord, draft: RecordDraft): boolean {
      const { draft: before, units, ...openedRecord } = sheet.subject!
      const currentDraft = draftOf(record, units)
      sheet.subject = { ...openedRecord, units, record, draft: currentDraft }
      // These fields are merged one by one. The figures follow from one another, and are only merged together.
      renewTyped(draft.told, before.told, deepClone(currentDraft.told))
      return mergeRemoteChanges(draft, before, currentDraft)
    },
    /** Called when the user turns to something else before the record has loaded. */
    giveUp: recordReply.reset,
  })
}
