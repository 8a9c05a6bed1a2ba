/** Colours for the status of a task, or of a time slot of a patrol. */
export const statusTypes: Record<string, string> = { 1: 'warning', 4: 'success' }
