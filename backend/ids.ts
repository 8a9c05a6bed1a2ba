/** Counted numbers in no order that anybody could guess; no two of them are alike. */
const hidden = (count: number) => ((count * 2654435761) % 2 ** 32).toString(36)

/**
 * Ids and keys as real services give them: a screen can only hand back what it got. Each kind of record has its own, so that one
 * taken for another finds nothing.
 */
export function createIds() {
  let lastId = 1000
  const kinds = new Set<string>()
  const keys = new Map<string, string>()
  const lastNumbers: Record<string, number> = {}

  function newId(kind: string) {
    kinds.add(kind)
    return `${kind}-${hidden(++lastId)}`
  }

  /** The first field that was sent with the id of something else: a "shelfModelId" has to be that of a "shelfModel". */
  function mixedUp(sent: unknown): string | undefined {
    if (typeof sent !== 'object' || !sent) return undefined
    for (const [name, value] of Object.entries(sent)) {
      const [, kind] = /^(\w+)Id$/.exec(name) ?? []
      if (kinds.has(kind) && value && !String(value).startsWith(kind)) return name
      const inside = mixedUp(value)
      if (inside) return inside
    }
    return undefined
  }

  return {
    newId,
    mixedUp,
    /** For what is put together anew with each answer, such as the stock of a material in a warehouse: the same for the same. */
    keyOf(kind: string, ...parts: string[]) {
      const name = JSON.stringify([kind, ...parts])
      if (!keys.has(name)) keys.set(name, newId(kind))
      return keys.get(name)!
    },
    /** What people call a document or a batch: "XS26121022". */
    newNumber(prefix: string) {
      lastNumbers[prefix] = (lastNumbers[prefix] ?? 1021) + 1
      return `${prefix}2612${lastNumbers[prefix]}`
    },
  }
}

export type Ids = ReturnType<typeof createIds>
