import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { accounts } from '../accounts'
import { refuse } from '../answers'
import type { Trade } from '../factory'
import { departments, type Person } from '../people'

interface SignIn {
  account: string
  password: string
}

const node = (id: string, parentId: string, type: string, fullName: string, children: object[] = []) => {
  return { id, parentId, type, fullName, hasChildren: children.length > 0, children }
}

/** The organisation: one company, its departments, one of them still without people. */
function treeOf(people: Person[]) {
  const branches = [...departments, '筹建中的分厂'].map((name, index) => {
    const id = `department-${index}`
    const members = people.filter(({ organizeName }) => organizeName === name)
    const leaves = members.map(person => node(person.id, id, 'user', `${person.realName}/${person.account}`))
    return node(id, 'company', 'department', name, leaves)
  })
  return [node('company', '-1', 'company', '澄岳制造有限公司', branches)]
}

export const users: Trade = ({ people, sessions }) => {
  const digests = new Map<string, string>(
    accounts.map(({ account, password }) => [account, bytesToHex(md5(utf8ToBytes(password)))]),
  )
  const settings = new Map<string, unknown>()
  const byId = (id: string) => people.find(person => person.id === id)

  /** Signs in whom the form names, if the digest is right. */
  function open<Granted>({ account, password }: SignIn, grant: (person: Person) => Granted) {
    const person = people.find(known => known.account === account)
    return person && digests.get(account) === password ? grant(person) : refuse(400, '帐号或密码错误')
  }

  return {
    'sso/v1/tickets': (form: SignIn) => open(form, person => ({ ticket: sessions.give(person), ecid: person.ecid })),
    'sso/v1/tickets/{ticket}': ({ ticket, service }: { ticket: string; service?: string }, { method }) => {
      if (method === 'DELETE') return sessions.end(ticket)
      const person = sessions.holder(ticket)
      return person && service ? { ticket: sessions.give(person, ticket) } : refuse(400, '票据无效')
    },
    'api/oauth/Login': (form: SignIn) => open(form, person => ({ token: sessions.give(person) })),

    'upc/queryUserInfo': ({ userCode, tenantId }: { userCode: string; tenantId: string }) =>
      people.find(({ account, ecid }) => account === userCode && ecid === tenantId) ?? refuse(400, '用户不存在'),
    'app/AppUser': (_: object, { user }) => user,
    'upc/selector': () => treeOf(people),

    'upc/modifyUserInfo': ({ userId, ...form }: { userId: string } & Partial<Person>) => {
      const person = byId(userId)
      if (!person) return refuse(400, '用户不存在')
      const { realName, mobilePhone, email, gender, certificatesNumber, postalAddress } = { ...person, ...form }
      Object.assign(person, { realName, mobilePhone, email, gender, certificatesNumber, postalAddress })
    },
    'upc/modifyAvatar': ({ userId, name }: { userId: string; name: string }) => {
      const person = byId(userId)
      if (!person) return refuse(400, '用户不存在')
      person.headIcon = name
    },
    'upc/modifyUserPwd': ({ userId, oldPassword, password }: { userId: string; oldPassword: string; password: string }) => {
      const person = byId(userId)
      if (!person || digests.get(person.account) !== oldPassword) return refuse(400, '原密码错误')
      digests.set(person.account, password)
      sessions.endAll(person)
    },

    'upc/getTableSetting': ({ key }: { key: string }, { user }) => settings.get(`${user.id} ${key}`),
    'upc/setTableSetting': ({ key, columns }: { key: string; columns: unknown[] }, { user }) =>
      void settings.set(`${user.id} ${key}`, { columns }),
  }
}
