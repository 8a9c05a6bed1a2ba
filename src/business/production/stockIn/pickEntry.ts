import { pickOne, type Option } from '@/kit/notices/pickOne'
import type { Device } from '../records'

/** Lets the user pick one of a list that is there, and gives the whole entry. */
export async function pickEntry<Entry>(title: string, entries: Entry[], optionOf: (entry: Entry) => Option, chosen?: string) {
  const picked = await pickOne(title, entries.map(optionOf), chosen)
  return picked && entries.find(entry => optionOf(entry).value === picked.value)
}

/** The device on which something was made. */
export const pickDevice = (devices: Device[], chosen?: string) =>
  pickEntry(
    '报工设备',
    devices,
    ({ itemCode, itemName }) => ({ value: itemCode, label: [itemCode, itemName].filter(Boolean).join('/') }),
    chosen,
  )
