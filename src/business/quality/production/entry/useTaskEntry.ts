import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useItemEntry, type EntrySource } from '../../entry/useItemEntry'
import { sentSamples } from '../../items/samples'
import { defectsOf } from '../../items/useDefectChoice'
import { inspectionKinds, type InspectionKind } from '../../kinds'
import type { EnteredTask, Sample } from '../../records'
import { quality } from '../../service'
import { itemLoader, type ItemStep } from './steps'

type Source = EntrySource<EnteredTask, ItemStep, string>

interface Differences extends Pick<Source, 'faultOf' | 'written' | 'pickDefect'> {
  /** How the service takes a sample. */
  sent?: (sample: Sample) => Sample
}

/** The items of a task, or of one of its time slots, which `open` names. */
export function useTaskEntry(id: string, kind: InspectionKind, { sent = sample => sample, ...more }: Differences) {
  const { goBack } = usePage()
  return useItemEntry<EnteredTask, ItemStep, string>({
    load: itemLoader(id),
    save: ({ record, rows }) =>
      quality.saveSamples({ id: record.id, resultItemDTOList: sentSamples(rows.map(({ sample }) => sample)).map(sent) }),
    defectsOf: defectsOf(inspectionKinds[kind].scenario),
    leaveEmpty() {
      refuse('没有可检验项目')
      return goBack()
    },
    ...more,
  })
}
