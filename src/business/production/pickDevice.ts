/*
 * Lets the user pick a device from a list labelled by code and name, or by whichever of them
 * exists.
 */
import { pickEntry } from '@/kit/notices/pickOne'
import type { Device } from './records'

/** Many devices share a name. */
const optionOf = ({ itemCode, itemName }: Device) => ({
  value: itemCode,
  label: [itemCode, itemName].filter(Boolean).join('/'),
})
export const pickDevice = (title: string, devices: Device[], chosen?: string) => pickEntry(title, devices, optionOf, chosen)
