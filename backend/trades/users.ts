/*
 * Handles sign-in, tickets, the organisation tree, profiles, password changes and table settings.
 * Passwords are held as hexadecimal MD5 digests, and signIn and changePassword compare the sent
 * text directly with them, so callers must send digests. Digests, table settings and picture codes
 * live in maps created with the trade and last only as long as it does. A password change by
 * verification code needs the picture to be requested first, under the key that is later sent as
 * the timestamp.
 */
import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { accounts } from '../accounts'
import type { UpdatePassword } from '@/api/olderAccount'
import { rawAnswer, refuse } from '../answers'
import type { Trade } from '../factory'
import { departments, type Person } from '../people'

interface SignIn {
  account: string
  password: string
}

/**
 * The flag is derived from the children, so a person or an empty department is marked as having
 * none.
 */
const node = (id: string, parentId: string, type: string, fullName: string, children: object[] = []) => {
  return { id, parentId, type, fullName, hasChildren: children.length > 0, children }
}

/** Tree of the organisation: a company with its departments, one of them without people. */
function treeOf(people: Person[]) {
  // Ids follow the position in this list, so the extra name at the end leaves the ids of the real
  // departments unchanged. People are matched by the exact department name, and someone whose name
  // matches none is left out of the tree.
  const branches = [...departments, '筹建中的分厂'].map((name, index) => {
    const id = `department-${index}`
    const members = people.filter(({ organizeName }) => organizeName === name)
    const leaves = members.map(person => node(person.id, id, 'user', `${person.realName}/${person.account}`))
    return node(id, 'company', 'department', name, leaves)
  })
  return [node('company', '-1', 'company', '澄岳制造有限公司', branches)]
}

/** Picture of a verification code of four digits. */
const pictureOf = (code: string) => {
  // Digits stand 22 units apart and tilt alternately. The third one, at index 2, starts at x = 56
  // and turns by -8 degrees around the point 64, 22.
  const digits = Array.from(
    code,
    (digit, at) => `<text x="${12 + at * 22}" y="30" transform="rotate(${at % 2 ? 9 : -8} ${20 + at * 22} 22)">${digit}</text>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 104 44" font-family="monospace" font-size="28" fill="#1c4f8a">
<path fill="#e3edf8" d="M0 0h104v44H0z"/><path stroke="#8fb0d3" d="M4 32 96 12M8 10l88 24"/>${digits.join('')}</svg>`
}

export const users: Trade = ({ people, sessions }) => {
  const digests = new Map<string, string>(
    accounts.map(({ account, password }) => [account, bytesToHex(md5(utf8ToBytes(password)))]),
  )
  // Keys combine the user id with the table key, so users do not overwrite each other's columns. A
  // table without a saved setting yields undefined.
  const settings = new Map<string, unknown>()
  const byId = (id: string) => people.find(person => person.id === id)
  /** Verification codes by the key of their picture. */
  const pictureCodes = new Map<string, string>()

  function changePassword(person: Person | undefined, oldPassword: string, password: string) {
    // An unknown person and a wrong old password get the same answer.
    if (!person || digests.get(person.account) !== oldPassword) return refuse(400, '原密码错误')
    // The new password is stored as sent, so it must already be a digest, or the next sign-in
    // would not match.
    digests.set(person.account, password)
    sessions.endAll(person)
  }

  /** Checks the credentials of a sign-in. Returns the result of `grant`, or a refusal. */
  function signIn<Result>({ account, password }: SignIn, grant: (person: Person) => Result) {
    const person = people.find(entry => entry.account === account)
    // The grant runs only after the credentials match, so a refused sign-in does not issue a
    // session.
    return person && digests.get(account) === password ? grant(person) : refuse(400, '帐号或密码错误')
  }

  return {
    'sso/v1/tickets': (form: SignIn) => signIn(form, person => ({ ticket: sessions.issue(person), ecid: person.ecid })),
    'sso/v1/tickets/{ticket}': ({ ticket, service }: { ticket: string; service?: string }, { method }) => {
      // One path serves two purposes: DELETE ends the ticket, while other methods exchange it for
      // a further ticket, which also requires a service.
      if (method === 'DELETE') return sessions.end(ticket)
      const person = sessions.holderOf(ticket)
      return person && service ? { ticket: sessions.issue(person, ticket) } : refuse(400, '票据无效')
    },
    'api/oauth/Login': (form: SignIn) => signIn(form, person => ({ token: sessions.issue(person) })),

    'upc/queryUserInfo': ({ userCode, tenantId }: { userCode: string; tenantId: string }) =>
      people.find(({ account, ecid }) => account === userCode && ecid === tenantId) ?? refuse(400, '用户不存在'),
    'app/AppUser': (_: object, { user }) => user,
    'upc/selector': () => treeOf(people),
    'external/getUserSelectorList': () => treeOf(people),

    'upc/modifyUserInfo': ({ userId, ...form }: { userId: string } & Partial<Person>) => {
      const person = byId(userId)
      if (!person) return refuse(400, '用户不存在')
      // The form is laid over the stored person, so fields that were not sent keep their values.
      // Picking six fields afterwards keeps a sent account or id from being written.
      const { realName, mobilePhone, email, gender, certificatesNumber, postalAddress } = { ...person, ...form }
      Object.assign(person, { realName, mobilePhone, email, gender, certificatesNumber, postalAddress })
    },
    'upc/modifyAvatar': ({ userId, name }: { userId: string; name: string }) => {
      const person = byId(userId)
      if (!person) return refuse(400, '用户不存在')
      person.headIcon = name
    },
    'upc/modifyUserPwd': ({ userId, oldPassword, password }: { userId: string; oldPassword: string; password: string }) =>
      changePassword(byId(userId), oldPassword, password),
    'file/ImageCode/{key}': ({ key }: { key: string }) => {
      // The random part runs from 0 to 8999, so the code lies between 1000 and 9999 and has four
      // digits without padding.
      const code = String(1000 + Math.floor(Math.random() * 9000))
      pictureCodes.set(key, code)
      return rawAnswer(200, 'image/svg+xml', pictureOf(code))
    },
    'Users/Current/Actions/ModifyPassword': (body: Parameters<typeof UpdatePassword>[0], { user }) => {
      const key = String(body.timestamp)
      const isCodeCorrect = pictureCodes.get(key) === body.code
      // The code is removed whether or not it was correct, so each picture allows a single
      // attempt.
      pictureCodes.delete(key)
      return isCodeCorrect ? changePassword(user, body.oldPassword, body.password) : refuse(400, '验证码错误')
    },

    'upc/getTableSetting': ({ key }: { key: string }, { user }) => settings.get(`${user.id} ${key}`),
    'upc/setTableSetting': ({ key, columns }: { key: string; columns: unknown[] }, { user }) =>
      void settings.set(`${user.id} ${key}`, { columns }),
  }
}
