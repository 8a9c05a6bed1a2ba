import { useSheet } from '@/components/useSheet'
import { duringLoading } from '@/kit/notices/loading'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply, type SideList } from '@/kit/reply'
import { asTexts } from '../../common/asTexts'
import type { Storage } from '../../records'
import type { CountingRules } from '../quantities/counted'
import { choicesFrom, listWorkers } from '../report/told'
import { draftOf, type Changing } from './change'
import type { RecordEdition } from './edition'
import type { ReportRecord } from './records'

/** A record that is corrected, with all that this depends on. */
export interface OpenRecord extends Changing {
  rules: CountingRules
  storages: SideList<Storage>
}

/** The form for a record opens once all has come that its figures depend on. The last record that was tapped counts. */
export function useRecordForm({ service, getUnits, hasGroups }: RecordEdition) {
  const { shown } = usePage()
  const sheet = useSheet<OpenRecord>()

  const loaded = useReply<OpenRecord | null, ReportRecord>(
    async record => {
      const { matCode = '', processCode, productionOrderCode = '', workShopCode, orderCode } = record
      const [switches, units, devices, shifts, storages, groups, workers] = await Promise.all([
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
        draft: draftOf(record, units.data ?? []),
        rules: { repMode, repPallets, isChecked: false },
        choices: { shifts, groups, workers, devices },
        storages,
      }
    },
    null,
    found => shown.value && sheet.open(found),
  )

  return Object.assign(sheet, {
    load: (record: ReportRecord) => duringLoading(loaded.ask(record)),
    /** The user has turned to something else before it came. */
    giveUp: loaded.reset,
  })
}
