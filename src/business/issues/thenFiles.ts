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

  return async (way: Way, body: Body): Promise<boolean> => {
    if (!stored || stored.way !== way || !isAlike(stored.body, body)) {
      const id = await store(way, body)
      if (id === undefined) return false
      stored = { way, body: deepClone(body), id }
    }
    await attach(stored.id)
    return true
  }
}
