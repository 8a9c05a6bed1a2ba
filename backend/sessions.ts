import { bytesToHex, randomBytes } from '@noble/hashes/utils.js'
import type { BackendCall } from './answers'
import type { Person } from './people'

/** Paths that need no ticket: sign-in, and files, since image tags and some uploads send none. */
const openToAll =
  /\/sso\/v1\/tickets|\/oauth\/Login$|\/Saas\/|\/(upload|download)File\w*$|\/vqlwr-pics$|\/file\/(ImageCode|DownloadApp)\/|\/vqlom\//

/** Valid tickets and tokens. */
export function createSessions() {
  let validTickets: { text: string; person: Person; from?: string }[] = []
  const holderOf = (text: string) => validTickets.find(entry => entry.text === text)?.person
  return {
    holderOf,
    /** Issues a ticket. If it is derived from another one, `from`, it becomes invalid together with that ticket. */
    issue(person: Person, from?: string) {
      const text = bytesToHex(randomBytes(16))
      validTickets.push({ text, person, from })
      return text
    },
    end: (ticket: string) => void (validTickets = validTickets.filter(({ text, from }) => text !== ticket && from !== ticket)),
    endAll: (person: Person) => void (validTickets = validTickets.filter(entry => entry.person !== person)),
    /** User who sent a call. "nobody" if its ticket is missing or invalid, "anybody" if the path needs none. */
    callerOf({ path, headers, query }: BackendCall): Person | 'nobody' | 'anybody' {
      const tickets = [headers.ticket, headers.authorization?.replace(/^Bearer /, ''), query.ticket, query.token].filter(Boolean)
      const holders = tickets.map(holderOf)
      if (!holders.length && openToAll.test(path)) return 'anybody'
      return (holders.every(Boolean) && holders[0]) || 'nobody'
    },
  }
}
