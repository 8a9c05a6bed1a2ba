/*
 * Yields the settings of a user by laying the overrides of their account over the defaults. An
 * account without an entry gets the plain defaults, as spreading undefined adds nothing.
 */
import type { WmSystemSetting } from '@/business/workOrders/settings'
import { accountOf } from '../../accounts'
import type { Person } from '../../people'

const defaultSettings: WmSystemSetting = {
  reportWorkControl: '1',
  wagePieceControl: '1',
  wageTimeControl: '0',
  wageControl: '0',
  replaceWorkRepControl: '0',
  pieceSupportDecimalControl: '0',
  pieceSupportDecimalPlaces: 0,
  userControl: '0',
}

/**
 * Fields written after these groups in an entry win over them.
 */
const paysBoth: WmSystemSetting = { wageTimeControl: '1', wageControl: '1', replaceWorkRepControl: '1' }
const decimals: WmSystemSetting = { pieceSupportDecimalControl: '1', pieceSupportDecimalPlaces: 2 }

/** Settings of tenants that differ from the default. */
const tenantSettings: Record<string, WmSystemSetting> = {
  standard: { ...paysBoth, ...decimals },
  arvelin: { ...paysBoth, ...decimals, reportWorkControl: '1,2,3', bgdjWritable: '1' },
  'arvelin-b': { ...paysBoth, reportWorkControl: '1,2', userControl: '1', bgdjWritable: '0' },
  ostrelk: { wageTimeControl: '1', wageControl: '1' },
  kelvarn: { wageControl: '1', replaceWorkRepControl: '1', userControl: '1' },
}

/**
 * The order of the spreads matters: ostrelk gets '1' for both wage switches and keeps the default
 * '1' for reportWorkControl.
 */
export const settingsOf = (user: Person): WmSystemSetting => ({ ...defaultSettings, ...tenantSettings[accountOf(user).account] })
