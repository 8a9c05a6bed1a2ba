import type { Issue } from './records'

const colours: Record<string, string> = { 1: 'info', 2: 'error', 3: 'warning', 4: 'warning', 5: 'primary', 6: 'success' }

/** Status tag of an issue, with the text from the service. */
export const statusTag = ({ status = '', statusStr }: Issue) => ({ text: statusStr ?? '', type: colours[status] ?? 'info' })
