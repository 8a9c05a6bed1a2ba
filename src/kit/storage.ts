/** Holds what cannot be written: private windows and full devices refuse to store. */
const unwritten = new Map<string, string>()

function read(key: string) {
  try {
    return unwritten.get(key) ?? localStorage.getItem(key)
  } catch {
    return null
  }
}

function write(key: string, text: string) {
  try {
    localStorage.setItem(key, text)
    unwritten.delete(key)
  } catch {
    unwritten.set(key, text)
  }
}

/** Holds the names of the keys that this app wrote: others on the same host keep theirs in the same store. */
const register = 'writtenKeys'
const writtenKeys = () => ([] as string[]).concat(storage.get<string[]>(register) ?? [])

/** The device's key-value store. It keeps records as they are; a damaged value counts as none. */
export const storage = {
  get<Value>(key: string): Value | undefined {
    const text = read(key)
    if (text == null) return undefined
    try {
      return JSON.parse(text) as Value
    } catch {
      return undefined
    }
  },
  set(key: string, value: unknown) {
    write(key, JSON.stringify(value) ?? 'null')
    const known = writtenKeys()
    if (!known.includes(key)) write(register, JSON.stringify([...known, key]))
  },
  remove(key: string) {
    unwritten.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // Nothing could be stored there either.
    }
  },
  /** Removes all that this app wrote, but for the given keys. */
  clear(kept: string[]) {
    for (const key of writtenKeys()) if (!kept.includes(key)) storage.remove(key)
  },
}
