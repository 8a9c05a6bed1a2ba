import { accounts, editions, otherIndustries } from './accounts'
import { timeText } from './records'

const tenant = (industry: string, subIndustry: string) => ({ industryItem: industry, subIndustryItem: subIndustry })

/** People who cannot sign in. They take part in flows and reports as colleagues of the users. */
const colleagues = [
  { account: 'hanxue', realName: '韩雪' },
  { account: 'dengwei', realName: '邓伟' },
  { account: 'xujing', realName: '徐静' },
  { account: 'yangfan', realName: '杨帆' },
]

export const departments = ['仓储部', '生产部', '质量部']

interface PersonSeed {
  account: string
  realName: string
  industry?: string
  subIndustry?: string
}

function personOf({ account, realName, industry = '1000', subIndustry = '' }: PersonSeed, index: number) {
  const department = departments[index % departments.length]
  return {
    id: `user-${account}`,
    account,
    realName,
    ecid: `tenant-${industry}`,
    headIcon: '',
    mobilePhone: `1380000${String(1001 + index)}`,
    email: `${account}@example.com`,
    gender: '1',
    /** 1 if the person may decide about results of others in the older inspections, and void spot checks of moulds. */
    businessManager: account === 'standard' || account === 'vantrel' ? 1 : 0,
    certificatesNumber: '',
    postalAddress: '工业园一路 8 号',
    roleName: '仓库管理员,质检员',
    /** The user of the standard edition is also the leader of the people who report their work. */
    roleCode: account === 'standard' ? 'wrGroupLeader,wrReporter' : 'wrReporter',
    organizeName: department,
    jobCard: `GH-${String(1001 + index)}`,
    lastLogTime: timeText(20 + index),
    organizeVO: { fullName: department },
    tenantVO: tenant(industry, subIndustry),
  }
}

export type Person = ReturnType<typeof personOf>

export const canSignIn = ({ account }: Pick<Person, 'account'>) => accounts.some(entry => entry.account === account)
export const colleaguesOf = (people: Person[]) => people.filter(person => !canSignIn(person))

/** All people, beginning with those who can sign in. */
export function createPeople(): Person[] {
  // The position in this list determines the department and the numbers of a person.
  const people = [...editions, ...colleagues, ...otherIndustries].map(personOf)
  return [...people.filter(canSignIn), ...colleaguesOf(people)]
}
