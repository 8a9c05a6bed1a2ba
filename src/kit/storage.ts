/** Values that could not be stored, as in private windows and on full devices. */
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

/** Storage key of the list of all keys that this app has written: other apps of the same host share the storage. */
const keyList = 'writtenKeys'
const writtenKeys = () => ([] as string[]).concat(storage.get<string[]>(keyList) ?? [])

/** The key-value storage of the device. Values are stored as JSON; a damaged one reads as undefined. */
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
    const keys = writtenKeys()
    if (!keys.includes(key)) write(keyList, JSON.stringify([...keys, key]))
  },
  remove(key: string) {
    unwritten.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // Where nothing can be removed, nothing could be stored either.
    }
  },
  /** Removes everything that this app has written, except the given keys. */
  clear(keptKeys: string[]) {
    for (const key of writtenKeys()) if (!keptKeys.includes(key)) storage.remove(key)
  },
}
