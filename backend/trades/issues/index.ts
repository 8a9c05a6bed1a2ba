import { accounts, type Edition } from '../../accounts'
import type { Trade } from '../../factory'
import { issueChoices } from './choices'
import { issueHandling } from './handling'
import { issueLists } from './lists'
import { issueRequests } from './requests'
import { issueSteps } from './steps'

/** Vantrel has pages of its own, all others use the standard ones. */
const standard = accounts.map(({ account }) => account).filter(account => account !== 'vantrel')
const folders = Object.fromEntries(standard.map(account => [account, 'kzrpm'])) as Partial<Record<Edition, string>>

const menu: Trade = ({ links }) => {
  links.push({
    module: 'pm',
    folders,
    name: '问题管理',
    links: [
      ['问题管理', 'issuesList/index', ...standard],
      ['异常管理', 'issuesList/index', 'vantrel'],
    ],
  })
  return {}
}

/** What people report when something is abnormal, and what becomes of it. */
export const issues = [menu, issueChoices, issueLists, issueRequests, issueSteps, issueHandling]
