import type { ApiResponse } from '@/api/request'
import { useFigures } from '@/kit/reply'
import type { PeriodQuery } from './period'

/** Figures of a report service. Numbers may come as text, and some may be missing. */
export type Figures<Name extends string> = Partial<Record<Name, number | string | null>>

/**
 * Figures of one card of a board. Each card loads, fails and reloads independently. `emptyData`: used if the service returns no
 * data.
 */
export const cardFigures = <Data extends object>(
  ask: (query: PeriodQuery) => Promise<ApiResponse<Data | null>>,
  emptyData: Partial<Data> = {},
) => useFigures<Partial<Data>, PeriodQuery>(async query => (await ask(query)).data ?? emptyData, {})
