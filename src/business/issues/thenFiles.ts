import { isAlike } from '@/kit/typed'
import { deepClone } from '@/utils/tool'
import type { Id } from './records'

interface Sent<Way, Body> {
  way: Way
  body: Body
}

/**
 * Stores what was entered, and then its files. Where only these fail, the same button with the same entries repeats them alone.
 * `store` gives the id of what is stored; nothing: it was not.
 */
export function storeThenFiles<Way extends string, Body extends object>(
  store: (way: Way, body: Body) => Promise<Id | undefined>,
  attach: (id: Id) => Promise<unknown>,
) {
  let stored: (Sent<Way, Body> & { id: Id }) | undefined

  /** Whether the user has stored that here, so that only its files may be missing. */
  const isStored = (body: Body) => !!stored && isAlike(stored.body, body)

  async function send(way: Way, body: Body): Promise<boolean> {
    if (stored?.way !== way || !isStored(body)) {
      const id = await store(way, body)
      if (id === undefined) return false
      stored = { way, body: deepClone(body), id }
    }
    await attach(stored.id)
    return true
  }
  return Object.assign(send, { isStored })
}
