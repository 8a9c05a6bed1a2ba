/** What the work gives, if that comes in time; rejects otherwise. */
export const within = <Result>(time: number, work: Promise<Result>): Promise<Result> =>
  Promise.race([work, new Promise<never>((_, reject) => setTimeout(() => reject(new Error('too late')), time))])
