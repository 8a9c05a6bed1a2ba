import { pickEntry } from '@/kit/notices/pickOne'
import type { Device } from '../records'

/** Many devices share a name. */
export const deviceOption = ({ itemCode, itemName }: Pick<Device, 'itemCode' | 'itemName'>) => ({
  value: String(itemCode),
  label: [itemCode, itemName].filter(Boolean).join('/'),
})
export const pickDevice = <Listed extends Pick<Device, 'itemCode' | 'itemName'>>(
  title: string,
  devices: Listed[],
  chosen?: string,
) => pickEntry(title, devices, deviceOption, chosen)
