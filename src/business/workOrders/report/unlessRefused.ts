import { Refused } from '@/kit/refused'

/**
 * Asks for what the service may not have, such as a price that nobody has set up yet: whoever is told so at his tap goes on `without`
 * it. A lost call, or one after whose answer he has to sign in again, says nothing of that.
 */
export async function unlessRefused<Data>(
  isSending: () => boolean,
  without: () => Data,
  ask: () => Promise<Data>,
): Promise<Data> {
  try {
    return await ask()
  } catch (error) {
    const isRefusal = error instanceof Refused && ![undefined, 401].includes(error.code)
    if (isRefusal && isSending()) return without()
    throw error
  }
}
