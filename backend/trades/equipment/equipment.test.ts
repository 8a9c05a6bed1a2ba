/*
 * Tests the life of checks, upkeep and repairs through the same requests that a client sends. Each
 * test takes the first device of the list, saves a piece of work and then asks other paths whether
 * they reflect it. `useFirstDevice` supplies the request function and helpers that query again on
 * each call, so the results show the state after a save.
 */
import { expect, test } from 'vitest'
import type { Device, DeviceRow, RepairRecord, Template, UpkeepPlan } from '@/business/equipment/records'
import { asUser } from '../../asUser'
import { timeText } from '../../records'

function useFirstDevice() {
  const { ask } = asUser()
  const [row] = ask<{ list: DeviceRow[] }>('deviceInfo/app/getPageInfo', { pageNo: 1, pageSize: 5 }).list
  const deviceId = row.id
  // A function rather than a value, so that each call sees the current open work and history.
  const device = () => ask<Device>('deviceInfo/app/getAllInfo', { deviceId })
  const template = (more: object) => {
    // `more` is spread last, so a test can replace the empty `domainId` with that of an open
    // check.
    const { list } = ask<Template>('templateConfig/app/getInitDetails', { deviceId, domainId: '', ...more })
    // Fills in the template as a user would: each item is marked with status "1", and those of
    // `doneType` "2" also get the value "5".
    return list!.map(item => ({ ...item, doneStatus: '1', remark: '', doneMessage: item.doneType === '2' ? '5' : null }))
  }
  return { ask, deviceId, device, template }
}
const files = [{ fileName: '现场.png', filePath: '/uploads/photo.png' }]

test('a finished check is no longer open, and its results are in the records, the history and the statistics of the day', () => {
  const { ask, device, template } = useFirstDevice()
  const day = () =>
    ask<{ endCheckNum: number; warningCheckNum: number }>('deviceInfo/getDayDeviceStatisticsVO', {
      date: timeText().slice(0, 10),
    })
  // Read before saving, because the assertions compare with the earlier counts instead of fixed
  // numbers.
  const initialState = { device: device(), day: day() }
  const { id: domainId, checkOrderNo } = initialState.device.waitCheckList![0]
  const items = template({ domainId, type: '1' })
  // Exactly one item gets status "2" and a remark. This is what the later `unusualNum` of 1 and
  // the increase of `warningCheckNum` by one rely on.
  Object.assign(items[0], { doneStatus: '2', remark: '异响' })
  const save = () => ask('deviceCheck/saveCheckDetail', { deviceCheckDetails: items, deviceFileList: files })
  expect(save()).toBeUndefined()
  // The same data is sent twice: the first save succeeds without a value, and the second has to be
  // rejected with a message.
  expect(save()).toBe('该点检单已完成')

  expect(device().waitCheckNum).toBe(initialState.device.waitCheckNum! - 1)
  expect(device().eventList![0]).toMatchObject({ eventType: '1', sourceCode: checkOrderNo })
  expect(ask('deviceCheckDetail/getAllInfoByCheckOrderNo', { checkOrderNo })).toEqual({
    checkDetailList: items,
    deviceFileList: files,
  })
  expect(ask('deviceCheck/getAppPageInfo', { keyword: checkOrderNo })).toMatchObject({
    list: [{ checkBy: '陈立群', unusualNum: 1, status: '2' }],
  })
  expect(day()).toMatchObject({
    endCheckNum: initialState.day.endCheckNum + 1,
    warningCheckNum: initialState.day.warningCheckNum + 1,
  })
})

test('an upkeep uses the items of the selected plan, and reply code 0 is a success as well', () => {
  const { ask, deviceId, device, template } = useFirstDevice()
  const { upkeeps } = ask<{ upkeeps: UpkeepPlan[] }>('deviceInfo-detail/show/queryByDevice', { deviceId })
  // Skips the first plan on purpose of the comparison below: the expected project has to come from
  // the plan whose id is sent.
  const [, { id: infoUpkeepId }] = upkeeps
  const details = template({ infoUpkeepId, type: '2' })
  expect(details[0].project).toBe('几何精度校准')
  const upkeep = { id: '', deviceId, infoUpkeepId, details, deviceFileList: [] }
  // `toBe` is strict, so undefined, the result of the other successful saves, would not pass here.
  expect(ask('deviceUpkeep/saveUpkeep', upkeep)).toBe(0)
  expect(device().eventList![0].eventType).toBe('2')
})

test('a repair is open until somebody has handled it', () => {
  const { ask, deviceId, device } = useFirstDevice()
  // Two reporters are sent as ids joined by a comma, and the record is expected to return their
  // names joined by "、".
  const fault = { faultType: '1', faultContent: '异响', reportTime: timeText(), reportBy: 'user-hanxue,user-dengwei' }
  ask('deviceRepair/saveRepair', { deviceId, ...fault })
  const { id, repairOrderNo } = device().waitRepairList![0]
  const record = () => ask<RepairRecord[]>('deviceRepair/getAllInfo', { repairOrderNo })[0]
  expect(record()).toMatchObject({ status: '1', faultTypeName: '机械故障', reportBy: '韩雪、邓伟' })
  const handling = { id, repairBy: 'user-xujing', repairDate: timeText(), handleContent: '更换轴承', deviceFileList: files }
  expect(ask('deviceRepair/editRepair', handling)).toBeUndefined()
  // Repeating the request must fail, and the record checked next must still hold the first
  // handling.
  expect(ask('deviceRepair/editRepair', handling)).toBe('该维修单已完成')
  expect(record()).toMatchObject({ status: '2', repairByNames: '徐静', deviceFileList: files })
  // Compares by id only, since other open repairs of the device may remain in the list.
  expect(device().waitRepairList).not.toContainEqual(expect.objectContaining({ id }))
})
