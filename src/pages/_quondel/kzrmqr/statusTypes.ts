/** The colours of the states of a task, and of a time slot of a patrol. */
export const statusTypes: Record<string, string> = { 1: 'warning', 4: 'success' }
