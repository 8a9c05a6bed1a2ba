// What the oldest web views in use (Chrome 74, Safari 13) lack and this app or its libraries call. Syntax is the build's job.

Promise.allSettled ??= async function allSettled(promises: Iterable<unknown>) {
  const settle = (promise: unknown) =>
    Promise.resolve(promise).then(
      value => ({ status: 'fulfilled' as const, value }),
      (reason: unknown) => ({ status: 'rejected' as const, reason }),
    )
  return Promise.all([...promises].map(settle))
} as typeof Promise.allSettled
