import { watch } from 'vue'
import type { Reply } from '@/kit/reply'

/**
 * Returns a getter for the defects that were already there when the inspector chose the result. An OK result in spite of them is
 * deliberate, since a sampling plan may allow some, so the inspector is not asked again. Empty if the result was loaded or only
 * proposed.
 */
export function acknowledgedDefects<Defect>(
  stored: Reply<unknown>,
  result: () => unknown,
  findDefects: () => Defect[],
): () => Defect[] {
  let defects: Defect[] = []
  watch([result, () => stored.data], ([currentResult, record], [previousResult, previousRecord]) => {
    // A reloaded record brings its own result, which the inspector has not chosen here.
    if (currentResult !== previousResult) defects = record === previousRecord ? findDefects() : []
  })
  return () => defects
}
