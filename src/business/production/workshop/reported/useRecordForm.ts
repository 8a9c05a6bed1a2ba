import { useSheet } from '@/components/useSheet'
import { trackCall } from '@/kit/notices/loading'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type OptionalList } from '@/kit/reply'
import { mergeForm } from '@/kit/mergeForm'
import { deepClone } from '@/utils/tool'
import { numbersToStrings } from '../../common/numbersToStrings'
import { mergeRemoteChanges } from '../../common/mergeRemoteChanges'
import type { Storage } from '../../records'
import type { CountingRules } from '../quantities/countingRules'
import { loadChoices, listWorkers } from '../report/sharedFields'
import { draftOf, type RecordWithForm, type RecordDraft } from './change'
import type { RecordEdition } from './edition'
import type { ReportRecord } from './records'
import type { ProductUnits } from './service'

/** A record that is being corrected, with the data that its form depends on. */
export interface OpenRecord extends RecordWithForm {
  units: ProductUnits[]
  rules: CountingRules
  storages: OptionalList<Storage>
}

/**
 * Form to correct a record. It opens when all data that its figures depend on has loaded. If several records are tapped, the last
 * one counts. `loadCurrent`: loads the current state of a record.
 */
export function useRecordForm(
  { service, getUnits, hasGroups }: RecordEdition,
  loadCurrent: (record: ReportRecord) => Promise<ReportRecord | undefined>,
) {
  const { isShown } = usePage()
  const sheet = useSheet<OpenRecord>()

  const recordReply = useReply<OpenRecord | null, ReportRecord>(
    async tappedRecord => {
      const { matCode = '', processCode, productionOrderCode = '', workShopCode, orderCode } = tappedRecord
      const [record = tappedRecord, switches, { data: units }, devices, shifts, storages, groups, workers] = await Promise.all([
        loadCurrent(tappedRecord),
        service.getSwitches({ processCode, productionOrderCode }),
        getUnits({ itemCodes: [matCode], status: 'Y' }),
        loadChoices(() => service.getDevices({ workShopCode, orderCode, productionOrderCode })),
        loadChoices(service.getShifts),
        loadChoices(service.getStorages),
        hasGroups ? loadChoices(service.getGroups) : undefined,
        listWorkers(service, { workShopCode, processCode }),
      ])
      if (!switches.data) showError('获取系统设置信息失败')
      const { repMode, repPallets } = numbersToStrings(switches.data ?? {})
      return {
        record,
        units: units ?? [],
        draft: draftOf(record, units ?? []),
        rules: { repMode, repPallets, canCalculateCoefficient: true },
        choices: { shifts, groups, workers, devices },
        storages,
      }
    },
    null,
    openRecord => isShown.value && sheet.open(openRecord),
  )

  return Object.assign(sheet, {
    load: (record: ReportRecord) => trackCall(recordReply.ask(record)),
    /**
     * Merges corrections that somebody else has made since the form was opened. Returns true if there are any; the user is then
     * asked to check them first.
     */
    mergeChanges(record: ReportRecord, draft: RecordDraft): boolean {
      const { draft: before, units, ...openedRecord } = sheet.subject!
      const currentDraft = draftOf(record, units)
      sheet.subject = { ...openedRecord, units, record, draft: currentDraft }
      // These fields are merged one by one. The figures follow from one another, and are only merged together.
      mergeForm(draft.sharedFields, before.sharedFields, deepClone(currentDraft.sharedFields))
      return mergeRemoteChanges(draft, before, currentDraft)
    },
    /** Called when the user turns to something else before the record has loaded. */
    giveUp: recordReply.reset,
  })
}
