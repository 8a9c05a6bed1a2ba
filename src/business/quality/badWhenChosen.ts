import { watch } from 'vue'
import type { Reply } from '@/kit/reply'

/**
 * What was bad when the inspector himself chose the result. With a sampling plan a good one is right in spite of that, and he need not be
 * asked. Nothing: the result was stored before, or is only proposed.
 */
export function badWhenChosen<Bad>(stored: Reply<unknown>, result: () => unknown, bad: () => Bad[]): () => Bad[] {
  let known: Bad[] = []
  watch([result, () => stored.data], ([now, record], [before, recordBefore]) => {
    // A record that comes anew brings its own result.
    if (now !== before) known = record === recordBefore ? bad() : []
  })
  return () => known
}
