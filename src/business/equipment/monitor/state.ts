import { DEVICE_STATUS } from '@/utils/dictionaries'

const types: Record<string, string> = { 1: 'success', 2: 'warning', 3: 'error', 4: 'info' }

/** The tag of a machine's state; none for one that nobody knows. */
export const stateTag = (status: string | number = '') => ({ text: DEVICE_STATUS[status] ?? '', type: types[status] })
