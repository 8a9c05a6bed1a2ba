/*
 * Prints labels for those fed batches that the user has ticked, and refuses with a message if none
 * is ticked or one lacks its pick task.
 */
import type { FedBatch } from '@/api/production'
import { useTicks } from '@/components/lists/useTicks'
import { showError } from '@/kit/notices/toast'
import { usePrintProduction } from '../usePrintProduction'
import { numberOf } from './entries'
import type { FeedingState } from './useFeeding'

/** Prints the issue labels of the ticked batches. */
export function useIssueLabels({ fedBatches }: FeedingState) {
  const ticks = useTicks<FedBatch>(() => fedBatches.value, undefined, { keyOf: ({ id }) => id })
  const { print } = usePrintProduction<{ batches: FedBatch[] }>({
    title: '领料标签',
    scene: '线边领料',
    path: 'printInputMaterial',
    // Both lists are joined in the same order, so the first number belongs to the first pick task,
    // and so on.
    queryOf: printed => ({
      batch: printed.batches.map(numberOf).join(),
      pickTaskNo: printed.batches.map(({ pickTaskNo }) => pickTaskNo).join(),
    }),
  })

  return {
    ticks,
    print(batches: FedBatch[]) {
      const tickedBatches = batches.filter(ticks.isTicked)
      if (!tickedBatches.length) return showError('请选择打印数据')
      // One such batch stops the whole print, since join would turn its missing number into an
      // empty entry.
      if (tickedBatches.some(({ pickTaskNo }) => !pickTaskNo)) return showError('历史投料记录请到线边仓管理模块打印')
      return print({ batches: tickedBatches })
    },
  }
}
