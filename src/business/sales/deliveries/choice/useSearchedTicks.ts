import { ref } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { usePagedList, type PageAsked } from '@/kit/pagedList'
import { rowsOf, type Rows } from '../../service'

type Searched<Query> = Query & PageAsked & { keyWord: string }

/**
 * Rows that are searched one after the other, and ticked on the way. `keyOf`: what is the same row in the next answer. `narrowed`: by
 * what they are searched beside a text.
 */
export function useSearchedTicks<Row extends object, Query extends object>(
  ask: (asked: Searched<Query>) => Promise<{ data: Rows<Row> | null }>,
  keyOf: (row: Row) => string,
  narrowed: () => Query,
  pageSize = 20,
) {
  const keyWord = ref('')
  const list = usePagedList(
    () => ({ ...narrowed(), keyWord: keyWord.value.trim() }),
    async asked => rowsOf((await ask(asked)).data),
    pageSize,
  )
  const ticks = useTicks<Row>(() => list.rows, undefined, { keyOf, staysTicked: true })
  return { keyWord, list, ticks }
}
