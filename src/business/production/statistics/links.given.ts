/*
 * Supplies parameters with which the links to the statistics pages can be opened, with codes from
 * the backend's answers where possible.
 */
import { readMonth, stepMonth } from '@/components/dates/spans'
import { linkFixture } from '@/testing/given'
import { deviceMaterial, processOutput } from './links'
import type { DeviceRecovery } from './records'

export default [
  linkFixture(processOutput)(async ({ first }) => {
    const { workshopCode } = await first<{ workshopCode: string }>('me/kzrMeWorkOrderProduction/getWorkShop')
    return { workshop: workshopCode, date: stepMonth(readMonth(), -1) }
  }),
  linkFixture(deviceMaterial)(async ({ first }) => {
    const query = { feedCreateMonth: readMonth(), workShopCode: 'C02', processCode: 'P30' }
    const { deviceCode } = await first<DeviceRecovery>('me/kzrMeWorkOrderProduction/queryWWGXTLList', query)
    // The device goes along with the query that found it, so that month, workshop and process fit
    // it.
    return { ...query, deviceCode: deviceCode! }
  }),
]
