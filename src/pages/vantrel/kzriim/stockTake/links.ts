import { pageLink } from '@/kit/pages/link'
import type { Take } from './take'

/** The stock of a take, to be counted. */
export const countTake = pageLink<{ item: Pick<Take, 'id'>; type?: string }>('./modify', 'back', { item: true })

export const newTake = pageLink<object>('./add', 'back')
