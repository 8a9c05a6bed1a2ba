import { endpoints } from '@/api/request'
import type { Switch } from './records'

/** The tenant's settings for work orders. */
export interface WmSystemSetting {
  /** Codes joined by ",": "2" reports by product, "3" by order. */
  reportWorkControl?: string
  /** People are paid by the piece, by the hour, or both; and whether they see what they earn. */
  wagePieceControl?: Switch
  wageTimeControl?: Switch
  wageControl?: Switch
  /** Somebody may report for another. */
  replaceWorkRepControl?: Switch
  /** Quantities may have decimals, and how many. */
  pieceSupportDecimalControl?: Switch
  pieceSupportDecimalPlaces?: number | string | null
  /** Only the people of the chosen workshop report there. */
  userControl?: Switch
  /** "0": prices stay as they are set up. Most tenants do not have this setting. */
  bgdjWritable?: Switch
}

export const isOn = (setting?: unknown) => String(setting) === '1'

/** Whether other prices may be typed where a report is written. */
export const mayTypePrices = ({ bgdjWritable }: WmSystemSetting) => String(bgdjWritable) !== '0'

/** How many decimal places a typed quantity may have. */
export const quantityPlaces = ({ pieceSupportDecimalControl, pieceSupportDecimalPlaces }: WmSystemSetting) =>
  isOn(pieceSupportDecimalControl) ? Number(pieceSupportDecimalPlaces) || 0 : 0

// unconfirmed
export const getSettingData = endpoints('/wm', 'gatewayApi').get<void, WmSystemSetting | null>('/kzrWmSystemSetting/query', {
  options: { load: false },
})

/** The ways to report without a work order that the tenant allows. "1" stands for reporting with one. */
export async function reportsWithoutOrder() {
  const { data } = await getSettingData()
  return String(data?.reportWorkControl ?? '')
    .split(',')
    .filter(code => code && code !== '1')
}
