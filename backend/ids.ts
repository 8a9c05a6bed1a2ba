/** Turns a counter into a unique text whose order cannot be guessed. */
const scramble = (count: number) => ((count * 2654435761) % 2 ** 32).toString(36)

/**
 * Creates ids that cannot be guessed, so a screen can only send back an id that it has received. Each id begins with its kind of
 * record, so that an id of another kind is refused.
 */
export function createIds() {
  let lastId = 1000
  const kinds = new Set<string>()
  const keys = new Map<string, string>()
  const lastNumbers: Record<string, number> = {}

  function newId(kind: string) {
    kinds.add(kind)
    return `${kind}-${scramble(++lastId)}`
  }

  /**
   * Name of the first field with an id of another kind, such as a "shelfModelId" that is not the id of a "shelfModel". Undefined
   * if there is none.
   */
  function findWrongId(data: unknown): string | undefined {
    if (typeof data !== 'object' || !data) return undefined
    for (const [name, value] of Object.entries(data)) {
      const [, kind] = /^(\w+)Id$/.exec(name) ?? []
      if (kinds.has(kind) && value && !String(value).startsWith(kind)) return name
      const nestedName = findWrongId(value)
      if (nestedName) return nestedName
    }
    return undefined
  }

  return {
    newId,
    findWrongId,
    /**
     * Id for a record that is assembled for each reply, such as the stock of a material in a warehouse. Equal parts give an equal
     * id.
     */
    keyOf(kind: string, ...parts: string[]) {
      const name = JSON.stringify([kind, ...parts])
      if (!keys.has(name)) keys.set(name, newId(kind))
      return keys.get(name)!
    },
    /** Readable number of a document or a batch, such as "XS26121022". */
    newNumber(prefix: string) {
      lastNumbers[prefix] = (lastNumbers[prefix] ?? 1021) + 1
      return `${prefix}2612${lastNumbers[prefix]}`
    },
  }
}

export type Ids = ReturnType<typeof createIds>
