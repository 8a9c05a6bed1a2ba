/** Steps of the work on a task, with the names of their tabs. */
export const steps = { feeding: '1 投料', producing: '2 生产', inspecting: '3 质检', reporting: '4 入库' }
export type Step = keyof typeof steps
