import type { ApiResponse } from '@/api/request'
import { useFigures } from '@/kit/reply'
import type { PeriodQuery } from './period'

/** As report services send them: numbers come as text too, and some may be missing. */
export type Figures<Name extends string> = Partial<Record<Name, number | string | null>>

/** The figures of one card of a board, which is asked for, fails and is renewed by itself. `none`: what no data means. */
export const cardFigures = <Data extends object>(
  ask: (query: PeriodQuery) => Promise<ApiResponse<Data | null>>,
  none: Partial<Data> = {},
) => useFigures<Partial<Data>, PeriodQuery>(async query => (await ask(query)).data ?? none, {})
