/** Tabs of the work on a task. */
export const taskTabs = { report: '报工', feeding: '投料', moulds: '模具', parameters: '参数记录', inspections: '首检' }
export type TaskTab = keyof typeof taskTabs
