/**
 * A new document is begun once, however often its form asks for it: begun anew, it would draw another number, or lose what another
 * page has handed over. Where that failed, it is tried again.
 */
export function begunOnce<Begun>(begin: () => Begun | Promise<Begun>): () => Promise<Begun> {
  let begun: Promise<Begun> | undefined
  return () =>
    (begun ??= Promise.resolve()
      .then(begin)
      .catch(error => {
        begun = undefined
        throw error
      }))
}
