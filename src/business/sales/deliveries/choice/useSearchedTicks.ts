import { ref } from 'vue'
import { useTicks } from '@/components/lists/useTicks'
import { usePagedList, type PageRequest } from '@/kit/pagedList'
import { rowsOf, type Rows } from '../../service'

type SearchQuery<Query> = Query & PageRequest & { keyWord: string }

/**
 * A list with a search, in which selected rows stay selected while the user searches for others. `keyOf`: identifies a row across
 * searches. `filters` returns the filters besides the search text.
 */
export function useSearchedTicks<Row extends object, Query extends object>(
  ask: (query: SearchQuery<Query>) => Promise<{ data: Rows<Row> | null }>,
  keyOf: (row: Row) => string,
  filters: () => Query,
  pageSize = 20,
) {
  const keyWord = ref('')
  const list = usePagedList(
    () => ({ ...filters(), keyWord: keyWord.value.trim() }),
    async query => rowsOf((await ask(query)).data),
    pageSize,
  )
  const ticks = useTicks<Row>(() => list.rows, undefined, { keyOf, staysTicked: true })
  return { keyWord, list, ticks }
}
