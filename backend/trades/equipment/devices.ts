/*
 * Answers queries for the list of devices, the details of one device, its upkeep plans and its
 * files. The handlers read the devices and templates of the factory and change nothing.
 * `createViews` shapes devices for the replies, and an id without a device gets the shared refusal
 * `unknownDevice`.
 */
import type { Id } from '@/business/equipment/records'
import type { PageRequest } from '@/kit/pagedList'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { createViews, firstFiles } from './views'

export const unknownDevice = refuse(400, '设备不存在')

/** List and details of the devices. */
export const deviceLedger: Trade = factory => {
  const { devices, findDevice, templates } = factory.equipment
  const { row, detail } = createViews(factory)

  return {
    'deviceInfo/app/getPageInfo': ({ keyword = '', ...page }: { keyword?: string } & PageRequest) => {
      // Matches part of the code or the name, with case respected. The empty default is contained
      // in any text, so it selects all devices.
      const matchingDevices = devices.filter(({ code, name }) => [code, name].some(text => text.includes(keyword)))
      // Paging comes after the filter, so `total` counts all matches, and only the devices of the
      // page are converted to rows.
      const { list, total } = pageOf(matchingDevices, page)
      return { list: list.map(row), total }
    },
    'deviceInfo/app/getAllInfo': ({ deviceId }: { deviceId: string }) => {
      const device = findDevice(deviceId)
      return device ? detail(device) : unknownDevice
    },
    'deviceInfo-detail/show/queryByDevice': ({ deviceId }: { deviceId: string }) => {
      const device = findDevice(deviceId)
      // Must come before `plans` and `hasFiles` are read, since there is no device to read them
      // from.
      if (!device) return unknownDevice
      const upkeeps = device.plans.map(({ id, template }) => ({ id, upkeepTemplateName: template.name }))
      return { deviceFileList: device.hasFiles ? firstFiles : [], upkeeps }
    },
    'deviceFile/getInfoFileListBySourceId': ({ sourceId }: { sourceId: Id }) =>
      templates.find(({ id }) => id === sourceId)?.hasFiles ? firstFiles : [],
  }
}
