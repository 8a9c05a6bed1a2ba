/*
 * Describes how this edition prepares, checks and sends the report of a task. What begin puts into
 * ownFields, a device mode and the working times, comes back as an argument of extraReportFields
 * and extraLineFields, which turn it into request fields. The reporters and group it proposes are
 * read from head in the same way. The remaining members decide about inspection, fixed storage and
 * material shortage.
 */
import { readJson } from '@/api/request'
import type { Quantity, Worker } from '@/business/production/records'
import { signedInWorkers } from '@/business/production/common/workers'
import type { ReportEdition } from '@/business/production/workshop/report/edition'
import type { TaskOutput } from '@/business/production/workshop/report/records'
import { reportRules as rules } from '@/business/production/workshop/report/rules'
import { shortageInText } from '@/business/production/workshop/report/shortage'
import { loadChoices, workersFromText } from '@/business/production/workshop/report/sharedFields'
import type { WorkshopService } from '@/business/production/workshop/service'
import type { Option } from '@/kit/notices/pickOne'
import { ignoreReportedError } from '@/kit/reportedError'

/** Operating modes of a device. */
export const deviceModes: Option[] = [
  { value: '1', label: '自动' },
  { value: '2', label: '手动' },
  { value: '3', label: '半自动' },
]

/** Standard, theoretical and actual working time. */
export interface WorkingTimes {
  standardWorking: Quantity
  theoreticalTime: Quantity
  actualProduction: Quantity
}

export interface VantrelReport {
  mode?: Option
  times: WorkingTimes
}

/** Workers who have reported the task before. */
function previousReportersOf({ reportUserInfo }: TaskOutput): Worker[] {
  // The first entry holds its reporters as JSON text, which is parsed here. Without an entry or
  // readable text both names are undefined.
  const { reportUserCode: repWorkAccount, reportUserName: repWorkName } =
    readJson<{ reportUserCode?: string; reportUserName?: string }>(reportUserInfo?.[0]?.reportUserInfo ?? '') ?? {}
  return workersFromText({ repWorkAccount, repWorkName })
}

/** Group of a worker. Undefined if it cannot be loaded, since the report works without it. */
async function groupOf(service: WorkshopService, { employeeNo }: Worker) {
  // A failed request ends in an undefined reply instead of a rejection, so it cannot make the
  // Promise.all in begin fail.
  const reply = await service.getGroupOf({ currentPage: 1, employeeNo, pageNo: 1, pageSize: 20 }).catch(ignoreReportedError)
  const { groupCode, groupName = '' } = reply?.data?.list?.[0] ?? {}
  return groupCode ? { groupCode, groupName } : undefined
}

export const reportEdition: ReportEdition<VantrelReport> = {
  async begin({ service, task, output, device, workers }) {
    const previousReporters = previousReportersOf(output)
    // Earlier reporters of the task take precedence. The signed-in worker is proposed only if
    // there are none.
    const reporters = previousReporters.length ? previousReporters : signedInWorkers(workers)
    const [firstReporter] = reporters
    // The three lookups run side by side. Without a first reporter the group lookup is skipped.
    const [shifts, groups, group] = await Promise.all([
      loadChoices(service.getShifts),
      loadChoices(service.getGroups),
      firstReporter && groupOf(service, firstReporter),
    ])
    // The device mode is compared as text, so 1 and '1' both select 自动. An unknown mode stays
    // undefined and is sent as an empty string.
    return {
      reporters,
      group,
      ownFields: {
        mode: deviceModes.find(({ value }) => value === String(device.equipMode)),
        times: { standardWorking: task.standardWorking || 0, theoreticalTime: 0, actualProduction: 0 },
      },
      choices: { shifts, groups, groupOf: reporter => groupOf(service, reporter) },
    }
  },
  classAndShiftQuery: ({ orderCode, productionOrderCode }) => ({ shift: {}, classes: { orderCode, productionOrderCode } }),
  skipsInspection: ({ uncheckMiddleProcess }) => uncheckMiddleProcess === '1',
  // Both conditions must hold. A line without a quality class has no fixed storage.
  hasFixedStorage: ({ quality }, { settings }) => settings.controlProcessStock === '1' && quality?.isStockIn === '0',
  rules: [rules.feeding, rules.quantity, rules.products, rules.openQuantity, rules.date, rules.shift, rules.reporter],
  // A missing group or mode is sent as empty strings, not left out. The times are spread under
  // their own names, so a task with standardWorking 8 sends standardWorking: 8.
  extraReportFields: ({ head: { reporters, group }, ownFields: { mode, times } }) => ({
    repWorkAccountList: reporters.map(({ employeeNo }) => employeeNo),
    repGroupCode: group?.groupCode ?? '',
    repGroupName: group?.groupName ?? '',
    equipMode: mode?.value ?? '',
    equipModeCn: mode?.label ?? '',
    ...times,
  }),
  extraLineFields: ({ ownFields: { mode } }) => ({ equipMode: mode?.value ?? '' }),
  shortageIn: shortageInText,
}
