import { given, type Visit } from '@/testing/given'
import { checkRecords, dayLists, deviceDetail, deviceWork, monitoredDevice, repairRecords } from './links'
import type { MonitoredDevice } from './monitor/service'
import type { DeviceQuery, DeviceRow } from './records'

async function device({ first }: Visit): Promise<DeviceQuery> {
  const { id, itemType, checkTemplateId, checkTemplateName, upkeepTemplateName } = await first<DeviceRow>(
    'deviceInfo/app/getPageInfo',
    { keyword: '' },
  )
  return { id, itemType, checkTemplateId, checkTemplateName, upkeepTemplateName }
}
const today = async () => ({ pickDate: '' })

export default [
  given(deviceDetail)(async visit => ({ qurey: await device(visit) })),
  given(deviceWork)(async visit => ({ qurey: { ...(await device(visit)), type: '1' } })),
  given(checkRecords)(async () => ({})),
  given(repairRecords)(async () => ({})),
  given(dayLists.chack)(today),
  given(dayLists.upkeep)(today),
  given(dayLists.maintain)(today),
  given(monitoredDevice)(async ({ first }) => {
    const { id, datasource, status } = await first<MonitoredDevice>('device-monitor-info/app-device')
    return { id, datasource, status }
  }),
]
