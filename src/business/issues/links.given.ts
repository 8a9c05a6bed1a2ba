/*
 * Supplies example data for the page links: the first listed issue with status "1" for the form
 * and "6" for the handling.
 */
import { linkFixture } from '@/testing/given'
import { issueForm, issueHandling } from './links'
import type { Issue } from './records'

const issueAt = (status: string) => ({ status })

export default [
  linkFixture(issueForm)(async ({ first }) => ({ data: await first<Issue>('questionTask/queryPage', issueAt('1')) })),
  linkFixture(issueHandling)(async ({ first }) => ({ data: await first<Issue>('questionTask/queryPage', issueAt('6')) })),
]
