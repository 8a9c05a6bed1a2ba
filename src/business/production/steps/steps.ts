/** What is done with a task, one after the other. */
export const steps = { feeding: '1 投料', producing: '2 生产', inspecting: '3 质检', reporting: '4 入库' }
export type Step = keyof typeof steps
