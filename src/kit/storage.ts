/** Holds what cannot be written: private windows and full devices refuse to store. */
const unwritten = new Map<string, string>()

function read(key: string) {
  try {
    return unwritten.get(key) ?? localStorage.getItem(key)
  } catch {
    return null
  }
}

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
    const text = JSON.stringify(value) ?? 'null'
    try {
      localStorage.setItem(key, text)
      unwritten.delete(key)
    } catch {
      unwritten.set(key, text)
    }
  },
  remove(key: string) {
    unwritten.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // Nothing could be stored there either.
    }
  },
}
