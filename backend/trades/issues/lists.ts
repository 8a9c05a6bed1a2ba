/*
 * Counts and pages the issues a user may see. Both handlers first turn the visible issues into
 * views for the calling user, because the tabs test view fields such as `isResponseGroup`, which
 * differ from user to user. Tabs, number search and field filters must all match before a page is
 * cut.
 */
import type { Issue } from '@/business/issues/records'
import type { IssueQuery } from '@/business/issues/service'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { issueView } from './views'

/**
 * Each name must exist both in the query and in the viewed issue, since one loop compares the two
 * by name.
 */
const filters = [
  'status',
  'factoryCode',
  'storehouseCode',
  'workshopCode',
  'productionLineCode',
  'stationCode',
  'questionCategory',
  'questionDetails',
  'sponsorUser',
  'responseUser',
] as const
type IssuePageQuery = Partial<IssueQuery> & { currentPage?: number; pageSize?: number }

/**
 * The first entry must stay the one that accepts everything, as it is the fallback for the page
 * query. An issue can belong to several tabs.
 */
const tabs: { name: string; value: string; has: (issue: Issue, user: string) => boolean }[] = [
  { name: '全部', value: '', has: () => true },
  { name: '我发起的', value: 'mySponsor', has: ({ sponsorUser }, user) => sponsorUser === user },
  { name: '待认领', value: 'toClaim', has: ({ status }) => status === '2' },
  {
    name: '我处理的',
    value: 'myResponse',
    has: ({ isResponseGroup, status }) => isResponseGroup === 'Y' && status !== '7',
  },
  { name: '已关闭', value: 'closed', has: ({ status }) => status === '7' },
]

/** Lists of issues by tab and filters. */
export const issueLists: Trade = ({ reportedIssues }) => ({
  'questionTask/queryTabCount': (_: object, call) => {
    // The counts cover all visible issues and ignore the filters of the page query.
    const issues = reportedIssues.visibleTo(call.user).map(issue => issueView(issue, call))
    return tabs.map(({ name, value, has }) => ({
      name,
      value,
      count: issues.filter(issue => has(issue, call.user.id)).length,
    }))
  },
  'questionTask/queryPage': (query: IssuePageQuery, call) => {
    const { currentPage, pageSize, headQuery, questionRequisition = '' } = query
    // A missing or unknown `headQuery` selects the first tab instead of failing.
    const tab = tabs.find(({ value }) => value === headQuery) ?? tabs[0]
    // An empty filter lets everything pass. The issue's value is turned into text first, so a
    // number 12 matches the filter '12'.
    const matchesFilters = (issue: Issue) => filters.every(name => !query[name] || String(issue[name]) === query[name])
    const matchingIssues = reportedIssues
      .visibleTo(call.user)
      .map(issue => issueView(issue, call))
      .filter(
        issue =>
          tab.has(issue, call.user.id) && issue.questionRequisition!.includes(questionRequisition) && matchesFilters(issue),
      )
    return pageOf(matchingIssues, { pageNo: currentPage, pageSize })
  },
})
