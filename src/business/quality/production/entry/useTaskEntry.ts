/*
 * Adapts the shared item entry to a production task and its samples. A single `itemLoader` is made
 * for each call of the hook, so a patrol it has loaded serves again when another time slot is
 * opened. Saving sends the samples of one item per request.
 */
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useItemEntry, type EntrySource } from '../../entry/useItemEntry'
import { samplesBody } from '../../items/samples'
import { defectsOf } from '../../items/useDefectChoice'
import { inspectionKinds, type InspectionKind } from '../../kinds'
import type { EnteredTask, Sample } from '../../records'
import { quality } from '../../service'
import { itemLoader, type ItemStep } from './steps'

type Source = EntrySource<EnteredTask, ItemStep, string>

interface EntryOptions extends Pick<Source, 'faultOf' | 'formatValue' | 'pickDefect'> {
  /** Converts a sample for the request body. */
  adaptSample?: (sample: Sample) => Sample
}

/** Item entry for a task, or for the time slot that is passed to `open`. */
export function useTaskEntry(
  id: string,
  kind: InspectionKind,
  { adaptSample = sample => sample, ...otherOptions }: EntryOptions,
) {
  const { goBack } = usePage()
  return useItemEntry<EnteredTask, ItemStep, string>({
    load: itemLoader(id),
    // `adaptSample` gets the output of `samplesBody`, not the edited rows, so it must work on
    // samples already shaped for the request.
    save: ({ record, rows }) =>
      quality.saveSamples({ id: record.id, resultItemDTOList: samplesBody(rows.map(({ sample }) => sample)).map(adaptSample) }),
    defectsOf: defectsOf(inspectionKinds[kind].scenario),
    leaveEmpty() {
      showError('没有可检验项目')
      return goBack()
    },
    ...otherOptions,
  })
}
