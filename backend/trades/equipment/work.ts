/*
 * Serves the checks and upkeep of devices: it supplies the items to fill in, saves the results,
 * and lists finished work. Both kinds are entries of the shared `works` list, told apart by
 * `kind`. Results take one path: the request is matched to a device or an existing work, `faultOf`
 * examines the items, and only then does `finish` get them, after `plan` if there is no work yet.
 * Saving without an existing work thus plans and finishes it in one request.
 */
import type { DeviceFile, TemplateItem } from '@/business/equipment/records'
import type { PastWorkQuery } from '@/business/equipment/service'
import { envelope, refuse } from '../../answers'
import type { Device } from '../../equipment/devices'
import type { Work } from '../../equipment/work'
import type { Trade } from '../../factory'
import { pageOf } from '../../records'
import { unknownDevice } from './devices'
import { checkView } from './views'

interface WorkBody {
  /**
   * Empty for upkeep that was not planned beforehand.
   */
  id: string
  deviceId: string
  /**
   * Id of one of the device's upkeep plans, not of a work or template.
   */
  infoUpkeepId?: string
  details: TemplateItem[]
  deviceFileList: DeviceFile[]
}
type TemplateQuery = Record<'deviceId' | 'domainId' | 'infoUpkeepId', string | undefined> & { type: '1' | '2' }

const names = { check: '点检单', upkeep: '保养单' }
/**
 * Compares dates as text, both ends included; an empty bound sets no limit. For the end, the time
 * is cut off: '2030-03-05 14:00:00' sorts after '2030-03-05' and would otherwise fall out of its
 * own last day. A missing day counts as '', which is before any start date.
 */
export const isBetween = (day = '', from = '', to = '') => (!from || day >= from) && (!to || day.slice(0, 10) <= to)

/** Checks and upkeep: their items and results. */
export const deviceWork: Trade = ({ equipment }) => {
  const { devices, findDevice, works, plan, finish, workOfItem } = equipment

  /** Refusal of incomplete results. Undefined if they can be saved. */
  function faultOf(kind: Work['kind'], items: TemplateItem[] | undefined, work?: Work) {
    // Comes first, so that finished work is reported as such whatever items are sent, and its
    // results are not overwritten.
    if (work?.doneTime) return refuse(400, `该${names[kind]}已完成`)
    if (!items?.length) return refuse(400, `${names[kind]}没有项目`)
    // Items with `doneType` '2' need a text in `doneMessage`; others pass without one.
    const incompleteItem = items.find(({ doneType, doneMessage }) => doneType === '2' && !doneMessage)
    return incompleteItem && refuse(400, `序号${incompleteItem.indexNo}未填写定量内容`)
  }
  // Without a plan id the first plan counts. The result is undefined if the device has no plans or
  // the id is not among them.
  const upkeepTemplateOf = ({ plans }: Device, infoUpkeepId?: string) =>
    (infoUpkeepId ? plans.find(({ id }) => id === infoUpkeepId) : plans[0])?.template

  return {
    'templateConfig/app/getInitDetails': ({ deviceId, domainId, infoUpkeepId, type }: TemplateQuery) => {
      const device = findDevice(deviceId)
      if (!device) return unknownDevice
      const kind = type === '1' ? 'check' : 'upkeep'
      const work = works.find(({ id }) => id === domainId)
      // A given `domainId` must belong to this device and this kind. Without one, the request is
      // for new work and the template decides.
      if (domainId && (work?.device !== device || work.kind !== kind)) return refuse(400, `${names[kind]}不存在`)
      const template = work?.template ?? (kind === 'check' ? device.checkTemplate : upkeepTemplateOf(device, infoUpkeepId))
      // The items of an existing work take precedence over those of its template. Without either,
      // the list is empty.
      return { list: work?.items ?? template?.items ?? [], templateId: template?.id, templateName: template?.name }
    },

    'deviceCheck/saveInfo': ({ deviceId, details, deviceFileList }: WorkBody, { user }) => {
      const device = findDevice(deviceId)
      if (!device) return unknownDevice
      // Must precede `plan`, so that a refused request does not leave a planned check behind.
      const fault = faultOf('check', details)
      if (fault) return fault
      finish(plan('check', device, user.realName, device.checkTemplate), user.realName, details, deviceFileList)
    },
    'deviceCheck/saveCheckDetail': (
      { deviceCheckDetails: items, deviceFileList }: { deviceCheckDetails?: TemplateItem[]; deviceFileList: DeviceFile[] },
      { user },
    ) => {
      // The request has no work id; the id of its first item leads to the check. A missing or
      // empty list finds none and is refused below.
      const work = workOfItem(items?.[0]?.id)
      if (work?.kind !== 'check') return refuse(400, '点检单不存在')
      // `items!` holds because `faultOf` has already refused an empty list.
      return faultOf('check', items, work) ?? finish(work, user.realName, items!, deviceFileList)
    },
    /** The first device gets the older form of a success, with code 0. */
    'deviceUpkeep/saveUpkeep': ({ id, deviceId, infoUpkeepId, details, deviceFileList }: WorkBody, { user }) => {
      const device = findDevice(deviceId)
      if (!device) return unknownDevice
      // The search ignores `doneTime`, so this can be finished upkeep too; `faultOf` then refuses
      // it.
      const openUpkeep = works.find(work => work.id === id && work.kind === 'upkeep' && work.device === device)
      if (id && !openUpkeep) return refuse(400, '保养单不存在')
      const fault = faultOf('upkeep', details, openUpkeep)
      if (fault) return fault
      const work = openUpkeep ?? plan('upkeep', device, user.realName, upkeepTemplateOf(device, infoUpkeepId))
      finish(work, user.realName, details, deviceFileList)
      return device === devices[0] ? envelope({ code: 0, msg: '', data: null }) : undefined
    },

    'deviceCheck/getAppPageInfo': ({
      keyword = '',
      deviceCode,
      checkStartDate,
      checkEndDate,
      ...page
    }: PastWorkQuery & Partial<Record<'deviceCode' | 'checkStartDate' | 'checkEndDate', string>>) => {
      const matchingChecks = works.filter(
        ({ kind, device, orderNo, doneTime }) =>
          kind === 'check' &&
          doneTime &&
          [device.name, device.code, orderNo].some(text => text.includes(keyword)) &&
          (!deviceCode || device.code === deviceCode) &&
          isBetween(doneTime, checkStartDate, checkEndDate),
      )
      // Sorts the new array made by `filter`, so the order of the shared `works` stays as it is.
      // The filter also ensures that `doneTime` is set.
      matchingChecks.sort((one, other) => other.doneTime!.localeCompare(one.doneTime!))
      return pageOf(matchingChecks.map(checkView), page)
    },
    'deviceCheckDetail/getAllInfoByCheckOrderNo': ({ checkOrderNo }: { checkOrderNo: string }) => {
      const work = works.find(({ kind, orderNo }) => kind === 'check' && orderNo === checkOrderNo)
      return work ? { checkDetailList: work.items, deviceFileList: work.files } : refuse(400, '点检单不存在')
    },
    'deviceUpkeep/getAllDetail': ({ upkeepOrderNo }: { upkeepOrderNo: string }) =>
      works
        .filter(({ kind, orderNo }) => kind === 'upkeep' && orderNo === upkeepOrderNo)
        .map(({ items, files }) => ({ details: items, deviceFileList: files })),
  }
}
