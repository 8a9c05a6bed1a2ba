import type { IssueRequest } from '@/api/issues'
import type { IssueFile, IssueHandling } from '@/business/issues/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { reportFirst } from './firstIssues'

/** Something abnormal that somebody has reported. */
export interface ReportedIssue {
  id: string
  number: string
  /** As the app knows them, and "7" once it is closed. */
  status: string
  sponsor: Person
  time: string
  request: IssueRequest
  handling?: Partial<IssueHandling>
  /** Who deals with it. The last one answers for it. */
  responders: Person[]
  /** By their type: 1 of the request, 3 of the handling. */
  files: Record<number, IssueFile[]>
  steps: { id: string; createTime: string; updatedByStr: string; recordDesc: string }[]
  comments: { id: string; createTime: string; createdByStr: string; comment: string }[]
}

export type NewIssue = Pick<ReportedIssue, 'sponsor' | 'status' | 'request'> & Partial<ReportedIssue>

/** What people report to those who can mend it. */
export function createReportedIssues(ids: Ids, people: Person[]) {
  const { newId, newNumber } = ids
  const all: ReportedIssue[] = []
  const known = new Set<Person>()

  const book = {
    all,
    find: (id?: unknown) => all.find(issue => issue.id === id),
    add(issue: NewIssue): ReportedIssue {
      const added = {
        id: newId('issue'),
        number: newNumber('WT'),
        time: timeText(),
        responders: [],
        files: {},
        steps: [],
        comments: [],
        ...issue,
      }
      all.push(added)
      return added
    },
    note(issue: ReportedIssue, by: Person, recordDesc: string, createTime = timeText()) {
      issue.steps.push({ id: newId('issueStep'), createTime, updatedByStr: by.realName, recordDesc })
    },
    /** The newest first. Whoever looks for the first time finds some that he and a colleague have reported before. */
    seenBy(user: Person) {
      if (!known.has(user)) reportFirst(book, ids, user, people)
      known.add(user)
      return all
        .filter(({ status, sponsor }) => status !== '1' || sponsor === user)
        .sort((one, other) => other.time.localeCompare(one.time))
    },
  }
  return book
}

export type ReportedIssues = ReturnType<typeof createReportedIssues>
