import type { Fields } from '@/components/cards/fields'
import { pageLink } from '@/kit/pages/link'

/** `index`: the tab that is shown first. */
export const approvalCentre = pageLink<{ index?: string }>('/pages/approval/index')

/** What an approval centre is made of: each service has its own rows, lists and pages. */
export interface ApprovalCentreRecord<Row> {
  /** `isDecided`: its rows also say how it was decided about them. */
  tabs: { title: string; fields: Fields<Row>; isDecided?: true }[]
  /** What tells the rows that wait apart, however the service writes the rest anew. */
  idOf(row: Row): string
  list(query: {
    tab: number
    keyword: string
    pageNo: number
    pageSize: number
  }): Promise<{ list?: Row[] | null; total?: number } | null>
  /** How many rows each tab has; some count of the shown one only what was searched for. */
  counts(shown: { tab: number; keyword: string }): Promise<number[]>
  head(row: Row): { title?: string; caption?: string; status?: { text: string; type: string } }
  /** The page that shows the document of a row; nothing: there is none, and the user was told. */
  target(row: Row, tab: number): Promise<{ address: string; query: object } | undefined>
}

/** How far a flow has come. */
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
