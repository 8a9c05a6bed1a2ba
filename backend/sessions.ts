import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import type { BackendCall } from './answers'
import type { Person } from './people'

/** Signing in, and files, since neither a picture tag nor every upload carries a ticket. */
const openToAll =
  /\/sso\/v1\/tickets|\/oauth\/Login$|\/Saas\/|\/(upload|download)File\w*$|\/vqlwr-pics$|\/file\/(ImageCode|DownloadApp)\/|\/vqlom\//

/** The tickets and tokens that are worth something. */
export function createSessions() {
  let open: { text: string; person: Person; from?: string }[] = []
  const holder = (text: string) => open.find(entry => entry.text === text)?.person
  return {
    holder,
    /** A ticket ends with the one that it was given for. */
    give(person: Person, from?: string) {
      const text = bytesToHex(randomBytes(16))
      open.push({ text, person, from })
      return text
    },
    end: (ticket: string) => void (open = open.filter(({ text, from }) => text !== ticket && from !== ticket)),
    endAll: (person: Person) => void (open = open.filter(entry => entry.person !== person)),
    /** Whose call it is: nobody's when it lacks a ticket or carries one that is no longer worth anything. */
    callerOf({ path, headers, query }: BackendCall): Person | 'nobody' | 'anybody' {
      const carried = [headers.ticket, headers.authorization?.replace(/^Bearer /, ''), query.ticket, query.token].filter(Boolean)
      const holders = carried.map(holder)
      if (!holders.length && openToAll.test(path)) return 'anybody'
      return (holders.every(Boolean) && holders[0]) || 'nobody'
    },
  }
}
