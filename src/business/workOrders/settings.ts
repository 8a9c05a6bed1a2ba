import { endpoints } from '@/api/request'
import type { Switch } from './records'

/** The tenant's settings for work orders. */
export interface WmSystemSetting {
  /** Allowed ways to report, as codes joined by ",": "2" by product, "3" by order. */
  reportWorkControl?: string
  /** Whether work is paid by the piece, whether by the hour, and whether the wage is shown. */
  wagePieceControl?: Switch
  wageTimeControl?: Switch
  wageControl?: Switch
  /** Whether users can report for others. */
  replaceWorkRepControl?: Switch
  /** Whether quantities can have decimals, and how many. */
  pieceSupportDecimalControl?: Switch
  pieceSupportDecimalPlaces?: number | string | null
  /** Whether only the users of the selected workshop are listed as reporters. */
  userControl?: Switch
  /** "0": prices cannot be changed. Most tenants do not have this setting. */
  bgdjWritable?: Switch
}

export const isOn = (setting?: unknown) => String(setting) === '1'

/** Whether prices can be changed in a report. */
export const canChangePrices = ({ bgdjWritable }: WmSystemSetting) => String(bgdjWritable) !== '0'

/** How many decimal places a typed quantity may have. */
export const quantityPlaces = ({ pieceSupportDecimalControl, pieceSupportDecimalPlaces }: WmSystemSetting) =>
  isOn(pieceSupportDecimalControl) ? Number(pieceSupportDecimalPlaces) || 0 : 0

// unconfirmed: the path
export const getSettingData = endpoints('/wm', 'gatewayApi').get<void, WmSystemSetting | null>('/kzrWmSystemSetting/query', {
  options: { load: false },
})

/** Codes of the ways to report without a work order that the tenant allows. "1" is reporting with a work order. */
export async function reportsWithoutOrder() {
  const { data } = await getSettingData()
  return String(data?.reportWorkControl ?? '')
    .split(',')
    .filter(code => code && code !== '1')
}
