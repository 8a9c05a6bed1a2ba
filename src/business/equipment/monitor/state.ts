import { DEVICE_STATUS } from '@/utils/dictionaries'

const types: Record<string, string> = { 1: 'success', 2: 'warning', 3: 'error', 4: 'info' }

/** Status tag of a machine. Its text is empty if the state is unknown. */
export const stateTag = (status: string | number = '') => ({ text: DEVICE_STATUS[status] ?? '', type: types[status] })
