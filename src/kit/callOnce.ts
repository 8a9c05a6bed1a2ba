/**
 * Returns a function that calls `begin` once and gives the same result each time: a form may load its new document often, and a
 * second call would draw another number or lose what another page has handed over. After a failure the next call tries again.
 */
export function callOnce<Result>(begin: () => Result | Promise<Result>): () => Promise<Result> {
  let result: Promise<Result> | undefined
  return () =>
    (result ??= Promise.resolve()
      .then(begin)
      .catch(error => {
        result = undefined
        throw error
      }))
}
