import type { FromCentre } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'

// Only the approval centre opens them, by the addresses that it has for its kinds of documents.

/** A return by its number: `returnNo`, or the `businessKey` of the approval. */
export const returnDocument = pageLink<{ returnNo?: string } & FromCentre>('', 'refresh')
export const releaseDocument = pageLink<FromCentre & { businessKey: string }>('', 'refresh', { businessKey: '缺少放行单号' })
