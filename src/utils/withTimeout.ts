/** Resolves with the result of `work`, or rejects if that takes longer than `time` milliseconds. */
export const withTimeout = <Result>(time: number, work: Promise<Result>): Promise<Result> =>
  Promise.race([work, new Promise<never>((_, reject) => setTimeout(() => reject(new Error('too late')), time))])
