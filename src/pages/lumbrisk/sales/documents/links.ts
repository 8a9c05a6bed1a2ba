import type { CentreDocumentQuery } from '@/components/approval/flow'
import { pageLink } from '@/kit/pages/link'

// The two pages below are only opened from the approval centre, which has its own table of addresses.

/** Page of a customer return. Its number stands in `returnNo`, or in the `businessKey` of an approval. */
export const returnDocument = pageLink<{ returnNo?: string } & CentreDocumentQuery>('', 'refresh')
export const releaseDocument = pageLink<CentreDocumentQuery & { businessKey: string }>('', 'refresh', {
  businessKey: '缺少放行单号',
})
