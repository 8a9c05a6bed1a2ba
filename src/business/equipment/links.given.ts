/*
 * Supplies each page link of the equipment screens with a valid query. Where a page needs a real
 * device, the fixture takes the first row that the backend lists, so the ids match its data.
 */
import { linkFixture, type FixtureContext } from '@/testing/given'
import { checkRecords, dayLists, deviceDetail, deviceWork, monitoredDevice, repairRecords } from './links'
import type { MonitoredDevice } from './monitor/service'
import type { DeviceQuery, DeviceRow } from './records'

async function device({ first }: FixtureContext): Promise<DeviceQuery> {
  // Picks out just the fields of a `DeviceQuery`, so that the rest of the row does not end up in
  // the address.
  const { id, itemType, checkTemplateId, checkTemplateName, upkeepTemplateName } = await first<DeviceRow>(
    'deviceInfo/app/getPageInfo',
    { keyword: '' },
  )
  return { id, itemType, checkTemplateId, checkTemplateName, upkeepTemplateName }
}
const today = async () => ({ pickDate: '' })

export default [
  linkFixture(deviceDetail)(async visit => ({ qurey: await device(visit) })),
  linkFixture(deviceWork)(async visit => ({ qurey: { ...(await device(visit)), type: '1' } })),
  linkFixture(checkRecords)(async () => ({})),
  linkFixture(repairRecords)(async () => ({})),
  linkFixture(dayLists.chack)(today),
  linkFixture(dayLists.upkeep)(today),
  linkFixture(dayLists.maintain)(today),
  linkFixture(monitoredDevice)(async ({ first }) => {
    // Monitored machines come from a list of their own, so `device` cannot be used here.
    const { id, datasource, status } = await first<MonitoredDevice>('device-monitor-info/app-device')
    return { id, datasource, status }
  }),
]
