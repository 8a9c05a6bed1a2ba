import { pickEntry } from '@/kit/notices/pickOne'
import type { Device } from '../records'

/** Picker option with code and name, because many devices share a name. */
export const deviceOption = ({ itemCode, itemName }: Pick<Device, 'itemCode' | 'itemName'>) => ({
  value: String(itemCode),
  label: [itemCode, itemName].filter(Boolean).join('/'),
})
export const pickDevice = <Listed extends Pick<Device, 'itemCode' | 'itemName'>>(
  title: string,
  devices: Listed[],
  selectedCode?: string,
) => pickEntry(title, devices, deviceOption, selectedCode)
