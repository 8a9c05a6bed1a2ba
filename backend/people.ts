import { accounts, editions, otherIndustries } from './accounts'
import { timeText } from './records'

const tenant = (industry: string, subIndustry: string) => ({ industryItem: industry, subIndustryItem: subIndustry })

/** They cannot sign in: they launch and receive what the others work on. */
const colleagues = [
  { account: 'hanxue', realName: '韩雪' },
  { account: 'dengwei', realName: '邓伟' },
  { account: 'xujing', realName: '徐静' },
  { account: 'yangfan', realName: '杨帆' },
]

export const departments = ['仓储部', '生产部', '质量部']

interface Named {
  account: string
  realName: string
  industry?: string
  subIndustry?: string
}

function personOf({ account, realName, industry = '1000', subIndustry = '' }: Named, index: number) {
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
    /** Decides about the results of others in the older inspections, and voids spot checks of moulds. */
    businessManager: account === 'standard' || account === 'vantrel' ? 1 : 0,
    certificatesNumber: '',
    postalAddress: '工业园一路 8 号',
    roleName: '仓库管理员,质检员',
    /** One leads the people who report their work. */
    roleCode: account === 'standard' ? 'wrGroupLeader,wrReporter' : 'wrReporter',
    organizeName: department,
    jobCard: `GH-${String(1001 + index)}`,
    lastLogTime: timeText(20 + index),
    organizeVO: { fullName: department },
    tenantVO: tenant(industry, subIndustry),
  }
}

export type Person = ReturnType<typeof personOf>

export const canSignIn = ({ account }: Pick<Person, 'account'>) => accounts.some(known => known.account === account)
export const colleaguesOf = (people: Person[]) => people.filter(person => !canSignIn(person))

/** Whoever can sign in comes first. */
export function createPeople(): Person[] {
  // The place in this list gives everybody his department and his numbers.
  const people = [...editions, ...colleagues, ...otherIndustries].map(personOf)
  return [...people.filter(canSignIn), ...colleaguesOf(people)]
}
