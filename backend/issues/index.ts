import type { IssueRequest } from '@/api/issues'
import type { IssueFile, IssueHandling } from '@/business/issues/records'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { addFirstIssues } from './firstIssues'

/** A reported issue, such as a fault of a machine. */
export interface ReportedIssue {
  id: string
  number: string
  /** Status code as in the app, and "7" for a closed issue. */
  status: string
  sponsor: Person
  time: string
  request: IssueRequest
  handling?: Partial<IssueHandling>
  /** People who handle the issue. The last one is responsible. */
  responders: Person[]
  /** Files by type: 1 for the request, 3 for the handling. */
  files: Record<number, IssueFile[]>
  steps: { id: string; createTime: string; updatedByStr: string; recordDesc: string }[]
  comments: { id: string; createTime: string; createdByStr: string; comment: string }[]
}

export type NewIssue = Pick<ReportedIssue, 'sponsor' | 'status' | 'request'> & Partial<ReportedIssue>

/** Issues reported by people of the factory. */
export function createReportedIssues(ids: Ids, people: Person[]) {
  const { newId, newNumber } = ids
  const all: ReportedIssue[] = []
  const usersWithIssues = new Set<Person>()

  const book = {
    all,
    findIssue: (id?: unknown) => all.find(issue => issue.id === id),
    add(issue: NewIssue): ReportedIssue {
      const newIssue = {
        id: newId('issue'),
        number: newNumber('WT'),
        time: timeText(),
        responders: [],
        files: {},
        steps: [],
        comments: [],
        ...issue,
      }
      all.push(newIssue)
      return newIssue
    },
    note(issue: ReportedIssue, by: Person, recordDesc: string, createTime = timeText()) {
      issue.steps.push({ id: newId('issueStep'), createTime, updatedByStr: by.realName, recordDesc })
    },
    /** Issues that a user can see, newest first. The first call for a user adds some. */
    visibleTo(user: Person) {
      if (!usersWithIssues.has(user)) addFirstIssues(book, ids, user, people)
      usersWithIssues.add(user)
      return all
        .filter(({ status, sponsor }) => status !== '1' || sponsor === user)
        .sort((one, other) => other.time.localeCompare(one.time))
    },
  }
  return book
}

export type ReportedIssues = ReturnType<typeof createReportedIssues>
