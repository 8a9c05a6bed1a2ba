import type { Fields } from '@/components/cards/fields'
import { pageLink } from '@/kit/pages/link'

/** `index`: tab that is selected first. */
export const approvalCentre = pageLink<{ index?: string }>('/pages/approval/index')

/** Data source of an approval centre: each service has its own rows, lists and pages. */
export interface ApprovalCentreRecord<Row> {
  /** `isDecided`: the rows also show the result of the decision. */
  tabs: { title: string; fields: Fields<Row>; isDecided?: true }[]
  /** Identifies a row, even if its other fields differ after a reload. */
  idOf(row: Row): string
  list(query: {
    tab: number
    keyword: string
    pageNo: number
    pageSize: number
  }): Promise<{ list?: Row[] | null; total?: number } | null>
  /** Number of rows of each tab. Some services apply the keyword only to the selected tab. */
  counts(query: { tab: number; keyword: string }): Promise<number[]>
  head(row: Row): { title?: string; caption?: string; status?: { text: string; type: string } }
  /** Page that shows the document of a row. Undefined if there is none; the user has then been told. */
  target(row: Row, tab: number): Promise<{ address: string; query: object } | undefined>
}

/** State of a flow, by its code. */
export const flowStates: Record<string, { text: string; type: string }> = {
  1: { text: '等待审核', type: 'primary' },
  2: { text: '审核通过', type: 'success' },
  3: { text: '审核驳回', type: 'error' },
  4: { text: '流程撤回', type: 'warning' },
}

export const approvalResults: Record<string, { text: string; type: string }> = {
  0: { text: '拒绝', type: 'error' },
  1: { text: '通过', type: 'success' },
}
