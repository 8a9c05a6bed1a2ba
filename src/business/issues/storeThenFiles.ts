import { isAlike } from '@/kit/mergeForm'
import { deepClone } from '@/utils/tool'
import type { Id } from './records'

interface RecordRequest<Method, Body> {
  method: Method
  body: Body
}

/**
 * Stores a record, and then its files. If only the files fail, sending the same body again repeats only the call for the files.
 * `store` returns the id of the record, or undefined if it was not stored.
 */
export function storeThenFiles<Method extends string, Body extends object>(
  store: (method: Method, body: Body) => Promise<Id | undefined>,
  saveFiles: (id: Id) => Promise<unknown>,
) {
  let lastStored: (RecordRequest<Method, Body> & { id: Id }) | undefined

  /** Whether a record with this body was stored here. Only its files can be missing then. */
  const isStored = (body: Body) => !!lastStored && isAlike(lastStored.body, body)

  async function send(method: Method, body: Body): Promise<boolean> {
    if (lastStored?.method !== method || !isStored(body)) {
      const id = await store(method, body)
      if (id === undefined) return false
      lastStored = { method, body: deepClone(body), id }
    }
    await saveFiles(lastStored.id)
    return true
  }
  return Object.assign(send, { isStored })
}
