/*
 * Registers the menu entries for issues and bundles them with the trades that answer the requests.
 * The menu trade works by pushing a link group into the shared `links`, and so returns no
 * handlers.
 */
import { accounts, type Edition } from '../../accounts'
import type { Trade } from '../../factory'
import { issueChoices } from './choices'
import { issueHandling } from './handling'
import { issueLists } from './lists'
import { issueRequests } from './requests'
import { issueSteps } from './steps'

/** vantrel has its own pages, all other editions use the standard ones. */
const standardEditions = accounts.map(({ account }) => account).filter(account => account !== 'vantrel')
/**
 * vantrel has no entry here, so the menu builds its address from the folder of its account and the
 * module.
 */
const folders = Object.fromEntries(standardEditions.map(account => [account, 'kzrpm'])) as Partial<Record<Edition, string>>

const menu: Trade = ({ links }) => {
  links.push({
    module: 'pm',
    folders,
    name: '问题管理',
    links: [
      ['问题管理', 'issuesList/index', ...standardEditions],
      ['异常管理', 'issuesList/index', 'vantrel'],
    ],
  })
  return {}
}

/** Issues: reporting, handling and lists. */
export const issues = [menu, issueChoices, issueLists, issueRequests, issueSteps, issueHandling]
